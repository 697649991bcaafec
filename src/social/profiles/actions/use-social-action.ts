import type { QueryClient } from '@tanstack/react-query'
import { withoutToast } from '@/shared/api/call-options'
import type { ApiRequestOptions } from '@/shared/api/client'
import { AppError } from '@/shared/api/errors'
import { resetUserScopedQueries } from '@/shared/api/refresh-after-change'
import { TitledError } from '@/shared/api/report-error'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'
import {
  acceptFollowRequest,
  blockUser,
  followUser,
  rejectFollowRequest,
  unblockUser,
  unfollowUser,
} from '../graph/social-graph-api'

type SocialAction = (username: string, options: ApiRequestOptions) => Promise<void>

interface SocialActionOptions {
  errorMessage: string
  successMessage?: string
}

/**
 * What the viewer does about one other person, one command at a time. `run` resolves to whether it was done;
 * by then, also after a failure, everything on screen that may have changed has been read again: all that the viewer
 * sees of other people, unless `refresh` knows better.
 */
export function useSocialAction(
  username: string | null,
  refresh?: (client: QueryClient) => Promise<unknown>,
) {
  const session = useAuthSession()
  const available = session.user !== null && username !== null
  const scope = available ? JSON.stringify([session.user.id, username]) : null
  const operation = useScopedOperation(scope, {
    refresh: refresh ?? ((client) => resetUserScopedQueries(client, sessionScopeKey(session))),
  })

  async function run(action: SocialAction, options: SocialActionOptions): Promise<boolean> {
    if (!available) return false
    const { errorMessage, successMessage } = options
    return operation.run(async (signal) => {
      try {
        await action(username, withoutToast({ signal }))
        if (successMessage) toast.success(successMessage)
      } catch (error) {
        // Only a refusal says for certain that nothing was done.
        const isRefusal = error instanceof AppError
        throw new TitledError(isRefusal ? errorMessage : 'Не удалось подтвердить действие', error)
      }
    })
  }
  return { available, pending: operation.pending, run }
}

export function useFollowMutations(username: string | null) {
  const { run, ...state } = useSocialAction(username)
  return {
    ...state,
    follow: () => run(followUser, { errorMessage: 'Не удалось подписаться' }),
    /** Also withdraws a request. */
    unfollow: () => run(unfollowUser, { errorMessage: 'Не удалось отписаться' }),
    accept: () => run(acceptFollowRequest, { errorMessage: 'Не удалось принять заявку' }),
    reject: () => run(rejectFollowRequest, { errorMessage: 'Не удалось отклонить заявку' }),
  }
}

export function useBlockMutations(username: string | null) {
  const { run, ...state } = useSocialAction(username)
  return {
    ...state,
    block: () =>
      run(blockUser, {
        errorMessage: 'Не удалось заблокировать',
        successMessage: 'Пользователь заблокирован',
      }),
    unblock: () =>
      run(unblockUser, {
        errorMessage: 'Не удалось разблокировать',
        successMessage: 'Пользователь разблокирован',
      }),
  }
}

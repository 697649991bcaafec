import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { quietCall } from '@/shared/api/call-options'
import type { ApiRequestOptions } from '@/shared/api/client'
import { AppError } from '@/shared/api/errors'
import { resetUserScopedQueries } from '@/shared/api/refresh-after-change'
import { FailedAction } from '@/shared/api/report-error'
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
 * by then, also after a failure, everything on screen that may have changed has been read again: what lies under
 * the keys, or without any all that the viewer sees of other people.
 */
export function useSocialAction(username: string | null, refresh?: readonly QueryKey[]) {
  const { user } = useAuthSession()
  const queryClient = useQueryClient()
  const viewerId = user?.id
  const available = viewerId !== undefined && username !== null
  const operation = useScopedOperation(available ? JSON.stringify([viewerId, username]) : null, {
    refresh,
  })

  async function run(action: SocialAction, options: SocialActionOptions): Promise<boolean> {
    if (!available) return false
    const { errorMessage, successMessage } = options
    return operation.run(async (signal) => {
      try {
        await action(username, quietCall({ signal }))
        if (successMessage) toast.success(successMessage)
      } catch (error) {
        // Only a refusal says for certain that nothing was done.
        const isRefusal = error instanceof AppError
        throw new FailedAction(isRefusal ? errorMessage : 'Не удалось подтвердить действие', error)
      } finally {
        if (!refresh) await resetUserScopedQueries(queryClient, ['authenticated', viewerId])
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

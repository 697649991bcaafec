/*
 * Runs the viewer's commands on another user and reports their outcome in toasts. useSocialAction
 * checks that both people are known, runs the command within a scope for that pair and picks the
 * error title. The follow and block hooks bind it to concrete requests and texts, so components
 * just call a function and read a boolean.
 */
import type { QueryClient } from '@tanstack/react-query'
import { AppError } from '@/shared/api/errors/api-errors'
import { TitledError } from '@/shared/api/errors/toast-error'
import type { ApiRequestOptions } from '@/shared/api/http/api-client'
import { withoutToast } from '@/shared/api/http/request-options'
import { resetUserScopedQueries } from '@/shared/api/queries/invalidation-rules'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toasts/toast'
import {
  acceptFollowRequest,
  blockUser,
  followUser,
  rejectFollowRequest,
  unblockUser,
  unfollowUser,
} from '../followers/social-graph-api'

/**
 * The shape shared by the social graph requests and the notification subscription commands, which
 * lets `run` take either.
 */
type SocialAction = (username: string, options: ApiRequestOptions) => Promise<void>

interface SocialActionOptions {
  /**
   * The toast's title when the server answered with an error; other failures get a different
   * title.
   */
  errorMessage: string
  /**
   * Without it success is silent, as for the four follow commands.
   */
  successMessage?: string
}

/**
 * Commands on another user, one at a time. `run` resolves to whether the command succeeded. Before that, also after a
 * failure, it refetches the data that may have changed: everything about other users, unless `refresh` is given.
 */
export function useSocialAction(
  username: string | null,
  refresh?: (client: QueryClient) => Promise<unknown>,
) {
  const session = useAuthSession()
  const available = session.user !== null && username !== null
  // The pair identifies the operation: viewer "anna" and user "boris" give ["anna","boris"].
  // Encoding as JSON keeps the two parts apart whatever characters they contain.
  const scope = available ? JSON.stringify([session.user.id, username]) : null
  const operation = useScopedOperation(scope, {
    refresh: refresh ?? ((client) => resetUserScopedQueries(client, sessionScopeKey(session))),
  })

  async function run(action: SocialAction, options: SocialActionOptions): Promise<boolean> {
    // Resolves to false without a request or a toast, for guests and for users without a username.
    if (!available) return false
    const { errorMessage, successMessage } = options
    // A call made while another command is running also resolves to false.
    return operation.run(async (signal) => {
      try {
        // The request's own toast is turned off because the error thrown below carries a more
        // specific title.
        await action(username, withoutToast({ signal }))
        if (successMessage) toast.success(successMessage)
      } catch (error) {
        // Only an error response means that nothing has changed.
        const isErrorResponse = error instanceof AppError
        // Throwing, not returning, is what marks the operation as failed. The original error is
        // passed along and supplies the toast's description.
        throw new TitledError(
          isErrorResponse ? errorMessage : 'Не удалось подтвердить действие',
          error,
        )
      }
    })
  }
  return { available, pending: operation.pending, run }
}

export function useFollowMutations(username: string | null) {
  // `run` is taken out of the result, so components get only the named commands besides
  // `available` and `pending`.
  const { run, ...state } = useSocialAction(username)
  return {
    ...state,
    follow: () => run(followUser, { errorMessage: 'Не удалось подписаться' }),
    /** Also withdraws a follow request. */
    unfollow: () => run(unfollowUser, { errorMessage: 'Не удалось отписаться' }),
    // Here the username is that of the person who sent the request.
    accept: () => run(acceptFollowRequest, { errorMessage: 'Не удалось принять заявку' }),
    reject: () => run(rejectFollowRequest, { errorMessage: 'Не удалось отклонить заявку' }),
  }
}

export function useBlockMutations(username: string | null) {
  const { run, ...state } = useSocialAction(username)
  return {
    ...state,
    // Blocking and unblocking share one operation, so neither can start while the other is
    // pending.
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

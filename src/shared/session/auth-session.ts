import { type QueryClient, replaceEqualDeep } from '@tanstack/react-query'
import { ApiTransportError, AppError, connectionLostText } from '@/shared/api/errors/api-errors'
import { toastError } from '@/shared/api/errors/toast-error'
import { type AuthInterceptor, setAuthInterceptor } from '@/shared/api/http/auth-interceptor'
import { openBroadcastChannel } from '@/shared/api/tabs/broadcast-channel'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { clearDrafts } from '@/shared/drafts/drafts'
import { setHistoryStateOwner } from '@/shared/ui/history-state'
import { toast } from '@/shared/ui/toasts/toast'
import { clearQueryCache } from '../api/queries/query-client'
import {
  changesSession,
  runSessionAction,
  type SessionAction,
  StaleSessionCheckError,
} from './session-action'
import { withAuthSessionLock } from './session-lock'
import type { AuthSessionState } from './session-scope'
import { abortSessionRequests } from './session-signal'
import { cancelNativeAuth, clearAbandonedGoogleAuth } from './sign-in/google-auth'
import { clearPendingTelegramLogin } from './sign-in/pending-telegram-login'
import { miniAppInitData } from './telegram-mini-app'

type SessionUser = AccountProfileResponse | null

export interface AuthSessionOperations {
  /**
   * Signs in, or links another account. The signal only prevents an exchange that hasn't started yet: then this resolves
   * to the current user, or null for a guest.
   */
  exchangeCode: (code: string, verifier?: string, signal?: AbortSignal) => Promise<SessionUser>
  logout: () => Promise<void>
  /** Replaces the profile with a newer one of the same user. */
  acceptProfile: (profile: AccountProfileResponse) => void
}

/** The result of the last successful session check. */
interface SessionCheck {
  /** Null for a guest. */
  userId: string | null
  /** By `Date.now()`, because `performance.now()` may stop while the device sleeps. */
  checkedAt: number
  /** A 401 response to an earlier request is ignored. By `performance.now()`, because the device's clock may change. */
  heeds401From: number
  /**
   * Set while the session is stale. Commands wait for the next session check then.
   * - `changed`: somebody has signed in or out, here or in another tab.
   * - `expired`: the session may have expired, after a 401 response or a restore from the back/forward cache.
   */
  staleReason?: 'changed' | 'expired'
}

const sessionChanged = 'session-changed'
const retryDelayMs = 5000
const connectionToastId = 'session-connection'
/** No new check this soon after the last one, for a 401 response or a tab that becomes visible. */
const freshMs = 30_000

/**
 * Who is signed in. A session check asks the server, and the page stays as it is until the response. Only one action runs
 * at a time, be it a check, a sign-in or a sign-out, and a newer one replaces it. A failed sign-in or sign-out isn't
 * retried: a check finds out whether it has worked.
 *
 * All tabs share the session. They may check it at the same time, but only one can change it. It notifies the others, which
 * then check it themselves.
 */
export function createAuthSession(queryClient: QueryClient) {
  const listeners = new Set<() => void>()
  let state: AuthSessionState = { status: 'loading', user: null }
  let lastCheck: SessionCheck | undefined
  let running: { controller: AbortController; outcome: Promise<SessionUser> } | undefined
  let retryTimer: ReturnType<typeof setTimeout> | undefined
  /** Telegram's proof of who has opened the page. Until the first successful check, it signs guests in. */
  let initData = miniAppInitData()
  /** Whether the toast about the lost connection is shown. */
  let isOffline = false
  let channel: BroadcastChannel | undefined
  /** Separate from `channel`, because a changed profile doesn't make the session stale. */
  let profileChannel: BroadcastChannel | undefined
  let stop: (() => void) | undefined

  function setState(next: AuthSessionState): void {
    if (next.status === state.status && next.user === state.user) return
    state = next
    for (const listener of listeners) listener()
  }

  const createCheck = (): SessionAction => ({ kind: 'check', initData })

  const checkSession = () => running?.outcome ?? run(createCheck())

  function checkInBackground(): void {
    checkSession().catch(() => {})
  }

  /** The page or a command may be waiting for the check. */
  const isCheckRequired = () => state.status === 'loading' || lastCheck?.staleReason !== undefined

  /** Hidden tabs check the session once they become visible. */
  function checkIfDue(): void {
    if (document.visibilityState !== 'visible') return
    // The profile may have changed on another device.
    const isOutdated = lastCheck?.userId && Math.abs(Date.now() - lastCheck.checkedAt) > freshMs
    if (isCheckRequired() || isOutdated) checkInBackground()
  }

  function run(action: SessionAction, caller?: AbortSignal): Promise<SessionUser> {
    running?.controller.abort()
    clearTimeout(retryTimer)
    const controller = new AbortController()
    const outcome = perform(action, controller.signal, caller)
    running = { controller, outcome }
    return outcome
  }

  async function perform(
    action: SessionAction,
    signal: AbortSignal,
    caller: AbortSignal | undefined,
  ): Promise<SessionUser> {
    const mode = changesSession(action) ? 'exclusive' : 'shared'
    const task = () => performLocked(caller?.aborted ? createCheck() : action, signal)
    try {
      return await withAuthSessionLock(mode, task, signal)
    } catch (error) {
      signal.throwIfAborted()
      running = undefined
      // The lock was released, so that waiting tabs could go first.
      if (error instanceof StaleSessionCheckError) return run(createCheck())
      handleFailure(error, action)
      throw error
    } finally {
      if (running?.controller.signal === signal) running = undefined
    }
  }

  /** The current user stays signed in until a check succeeds. */
  function handleFailure(error: unknown, { kind }: SessionAction): void {
    if (kind !== 'check') {
      checkInBackground()
      return
    }
    if (state.status === 'loading') {
      toggleConnectionToast(error instanceof ApiTransportError)
      if (!isOffline) {
        setState({ status: 'error', user: null })
        toastError(error)
        return
      }
    }
    if (isCheckRequired()) retryTimer = setTimeout(checkIfDue, retryDelayMs)
  }

  function toggleConnectionToast(isLost: boolean): void {
    if (isLost === isOffline) return
    isOffline = isLost
    if (!isLost) toast.dismiss(connectionToastId)
    else
      toast.error(connectionLostText, { id: connectionToastId, duration: Number.POSITIVE_INFINITY })
  }

  async function performLocked(action: SessionAction, signal: AbortSignal): Promise<SessionUser> {
    signal.throwIfAborted()
    const { user: before } = state
    let hasChanged = false
    const markChanged = () => {
      hasChanged = true
      if (lastCheck) lastCheck.staleReason = 'changed'
    }
    try {
      const user = await runSessionAction(action, signal, markChanged)
      signal.throwIfAborted()
      // A profile that was accepted meanwhile may be newer than this response.
      if (state.user && state.user !== before) throw new StaleSessionCheckError()
      await applyUser(user, signal)
      return user
    } finally {
      // While the lock is held, so that other tabs check the session after the change. A failed one may have worked too.
      if (hasChanged) channel?.postMessage(sessionChanged)
    }
  }

  async function applyUser(user: SessionUser, signal: AbortSignal): Promise<void> {
    const userId = user?.id ?? null
    if (!lastCheck && user) {
      // There is no other user's data yet: the server-rendered data stays visible while it is refetched.
      clearDrafts(user.id)
      refetchQueries()
    } else if (lastCheck && lastCheck.userId !== userId) {
      await clearPreviousUser(user, signal)
    }
    setHistoryStateOwner(userId)
    toggleConnectionToast(false)
    initData = null
    lastCheck = { userId, checkedAt: Date.now(), heeds401From: performance.now() }
    setState(
      user
        ? { status: 'authenticated', user: replaceEqualDeep(state.user, user) }
        : { status: 'guest', user: null },
    )
  }

  async function clearPreviousUser(next: SessionUser, signal: AbortSignal): Promise<void> {
    const hasExpired = !next && lastCheck?.staleReason !== 'changed'
    await closeUserPages()
    signal.throwIfAborted()
    // After an expired session the drafts stay for their author's next sign-in.
    if (!hasExpired) clearDrafts(next?.id)
    clearQueryCache(queryClient)
    cancelNativeAuth()
    if (hasExpired) toastError(new AppError('SESSION_EXPIRED', 'Session expired', 401))
  }

  /**
   * Unmounts the user's pages before their requests are aborted and their data is cleared. Mounted pages would refetch it
   * as a guest, or as the next user.
   */
  async function closeUserPages(): Promise<void> {
    setState({ status: 'loading', user: null })
    await afterRender()
    abortSessionRequests()
  }

  const refetchQueries = () =>
    void queryClient.invalidateQueries(undefined, { cancelRefetch: false })

  async function waitForCheck(userId: string | null): Promise<void> {
    while (lastCheck?.staleReason) {
      try {
        await checkSession()
      } catch (error) {
        // A newer action may have taken the place of the one that has failed.
        if (!running) throw new ApiTransportError(error)
      }
    }
    if (lastCheck?.userId !== userId) throw sessionHasChanged()
  }

  const interceptor: AuthInterceptor = {
    confirmSession: () => (lastCheck?.staleReason ? waitForCheck(lastCheck.userId) : undefined),
    async onUnauthorized(sentAt) {
      if (!lastCheck?.userId || sentAt < lastCheck.heeds401From) return
      const { userId } = lastCheck
      lastCheck.staleReason ??= 'expired'
      // The request fails only after this check. If the session has expired, its page is gone and shows no error.
      const user = await checkSession().catch(() => null)
      if (user?.id === userId) lastCheck.heeds401From = performance.now() + freshMs
    },
  }

  function onTabMessage({ data }: MessageEvent<unknown>): void {
    if (data !== sessionChanged) {
      toastError(new TypeError('Invalid authentication session notification'))
      return
    }
    if (lastCheck) lastCheck.staleReason = 'changed'
    checkInBackground()
  }

  /** Pages in the back/forward cache receive no messages of other tabs. */
  function checkAfterRestore({ persisted }: PageTransitionEvent): void {
    if (!persisted) return
    if (lastCheck) lastCheck.staleReason ??= 'expired'
    checkInBackground()
  }

  const operations: AuthSessionOperations = {
    async exchangeCode(code, verifier, signal) {
      signal?.throwIfAborted()
      const before = lastCheck?.userId
      const user = await run({ kind: 'exchange', code, verifier }, signal)
      // Another account was linked, which may have added its data.
      if (user && user.id === before) refetchQueries()
      return user
    },
    async logout() {
      clearPendingTelegramLogin()
      cancelNativeAuth()
      void closeUserPages()
      await run({ kind: 'logout' })
    },
    acceptProfile(profile) {
      const current = state.user
      if (current?.id !== profile.id) throw sessionHasChanged()
      setState({ status: 'authenticated', user: replaceEqualDeep(current, profile) })
      if (state.user !== current) profileChannel?.postMessage('profile-changed')
    },
  }

  return {
    operations,
    getState: () => state,
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
      }
    },
    retry() {
      if (state.status !== 'error') return
      setState({ status: 'loading', user: null })
      checkInBackground()
    },
    /** Does nothing when already started. Returns a function that stops it. */
    start() {
      if (stop) return stop
      clearAbandonedGoogleAuth()
      channel = openBroadcastChannel('auth-session')
      channel?.addEventListener('message', onTabMessage)
      profileChannel = openBroadcastChannel('profile')
      profileChannel?.addEventListener('message', checkInBackground)
      const removeInterceptor = setAuthInterceptor(interceptor)
      const eventListeners = new AbortController()
      const listen = { signal: eventListeners.signal }
      window.addEventListener('online', checkIfDue, listen)
      window.addEventListener('visibilitychange', checkIfDue, listen)
      window.addEventListener('pageshow', checkAfterRestore, listen)
      if (state.status === 'loading') checkInBackground()
      stop = () => {
        stop = undefined
        eventListeners.abort()
        removeInterceptor()
        channel?.close()
        profileChannel?.close()
        channel = profileChannel = undefined
        clearTimeout(retryTimer)
        running?.controller.abort()
        // StrictMode starts twice: the second start must not find the aborted check.
        running = undefined
      }
      return stop
    },
  }
}

const sessionHasChanged = () => new AppError('UNAUTHORIZED', 'Authentication session changed', 401)

/** React renders a session change in the next microtask. */
const afterRender = () => new Promise<void>(queueMicrotask)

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
   * Signs in, or links one more account. Resolves to null when the signal fired before the code's turn
   * came and the viewer is a guest; later the signal changes nothing.
   */
  exchangeCode: (code: string, verifier?: string, signal?: AbortSignal) => Promise<SessionUser>
  logout: () => Promise<void>
  /** Takes over a newer profile of the same person, as another call returned it. */
  acceptProfile: (profile: AccountProfileResponse) => void
}

/** What the server has last said. */
interface Answer {
  /** Null for a guest. */
  userId: string | null
  /** On the calendar: the page's own clock stands while the device sleeps. */
  at: number
  /**
   * A refusal for want of a sign-in is news only of calls that went out after this. By the page's own clock: somebody may
   * set the calendar back.
   */
  heedsRefusalsFrom: number
  /**
   * Why somebody else may be signed in by now. Commands wait for the next answer then.
   * - `changed`: somebody has signed in or out, here or in another tab.
   * - `expired`: perhaps the server has forgotten the viewer. It has refused a call, or the page was away in the browser's
   *   memory and has heard of nothing.
   */
  doubt?: 'changed' | 'expired'
}

const sessionChanged = 'session-changed'
const nextLookMs = 5000
const connectionToastId = 'session-connection'
/** So long an answer is trusted: after a refusal that turned out to be no sign-out, and in a tab that is seen again. */
const trustMs = 30_000

/**
 * Who the viewer is. Only the server knows: a "look" asks it, and nothing changes on screen until it has answered. One
 * thing runs at a time, be it a look, a sign-in or a sign-out, and a newer one takes its place. A sign-in or sign-out that
 * fails isn't repeated: a look says what has come of it.
 *
 * The session belongs to all tabs. They look at it together, one at a time changes it and tells the others, which then look
 * for themselves.
 */
export function createAuthSession(queryClient: QueryClient) {
  const listeners = new Set<() => void>()
  let state: AuthSessionState = { status: 'loading', user: null }
  let answer: Answer | undefined
  let running: { ending: AbortController; outcome: Promise<SessionUser> } | undefined
  let nextLook: ReturnType<typeof setTimeout> | undefined
  /** By this Telegram says who has opened the page. A look signs a guest in with it, until the server has answered. */
  let initData = miniAppInitData()
  /** Without a connection it couldn't be found out who the viewer is, and they have been told so. */
  let isCutOff = false
  let channel: BroadcastChannel | undefined
  /** Of its own: who is signed in stays certain, and commands needn't wait. */
  let profileChannel: BroadcastChannel | undefined
  let stop: (() => void) | undefined

  function show(next: AuthSessionState): void {
    if (next.status === state.status && next.user === state.user) return
    state = next
    for (const listener of listeners) listener()
  }

  const newLook = (): SessionAction => ({ kind: 'look', initData })

  /** Whoever asks while an answer is on its way gets that one. */
  const look = () => running?.outcome ?? run(newLook())

  function lookInBackground(): void {
    look().catch(() => {})
  }

  /** Whether somebody waits for an answer: nobody knows yet who the viewer is, or it has come into doubt. */
  const isWaitedFor = () => state.status === 'loading' || answer?.doubt !== undefined

  /** A tab out of sight waits until it is seen. */
  function lookIfDue(): void {
    if (document.visibilityState !== 'visible') return
    // Meanwhile the profile may have been changed on another device.
    const isOld = answer?.userId && Math.abs(Date.now() - answer.at) > trustMs
    if (isWaitedFor() || isOld) lookInBackground()
  }

  function run(action: SessionAction, caller?: AbortSignal): Promise<SessionUser> {
    running?.ending.abort()
    clearTimeout(nextLook)
    const ending = new AbortController()
    const outcome = carryOut(action, ending.signal, caller)
    running = { ending, outcome }
    return outcome
  }

  async function carryOut(
    action: SessionAction,
    signal: AbortSignal,
    caller: AbortSignal | undefined,
  ): Promise<SessionUser> {
    const mode = changesSession(action) ? 'exclusive' : 'shared'
    const perform = () => performLocked(caller?.aborted ? newLook() : action, signal)
    try {
      return await withAuthSessionLock(mode, perform, signal)
    } catch (error) {
      signal.throwIfAborted()
      running = undefined
      // By now the other tabs have had their turn.
      if (error instanceof StaleSessionCheckError) return run(newLook())
      goOnAfter(error, action)
      throw error
    } finally {
      if (running?.ending.signal === signal) running = undefined
    }
  }

  /** Whom we know stays until there is an answer. */
  function goOnAfter(error: unknown, { kind }: SessionAction): void {
    if (kind !== 'look') {
      lookInBackground()
      return
    }
    if (state.status === 'loading') {
      tellCutOff(error instanceof ApiTransportError)
      if (!isCutOff) {
        show({ status: 'error', user: null })
        toastError(error)
        return
      }
    }
    if (isWaitedFor()) nextLook = setTimeout(lookIfDue, nextLookMs)
  }

  function tellCutOff(next: boolean): void {
    if (next === isCutOff) return
    isCutOff = next
    if (!next) toast.dismiss(connectionToastId)
    else
      toast.error(connectionLostText, { id: connectionToastId, duration: Number.POSITIVE_INFINITY })
  }

  async function performLocked(action: SessionAction, signal: AbortSignal): Promise<SessionUser> {
    signal.throwIfAborted()
    const { user: before } = state
    let hasChanged = false
    const markChanged = () => {
      hasChanged = true
      if (answer) answer.doubt = 'changed'
    }
    try {
      const user = await runSessionAction(action, signal, markChanged)
      signal.throwIfAborted()
      // A profile that was accepted since the question may be newer than the answer.
      if (state.user && state.user !== before) throw new StaleSessionCheckError()
      await settle(user, signal)
      return user
    } finally {
      // Before the lock is free, so that the others look only after us; after a failure too.
      if (hasChanged) channel?.postMessage(sessionChanged)
    }
  }

  async function settle(user: SessionUser, signal: AbortSignal): Promise<void> {
    const userId = user?.id ?? null
    if (!answer && user) {
      // Nothing of anybody else can be here yet: what the page came with stays while it is refreshed.
      clearDrafts(user.id)
      readAgain()
    } else if (answer && answer.userId !== userId) {
      await forgetFormerViewer(user, signal)
    }
    setHistoryStateOwner(userId)
    tellCutOff(false)
    initData = null
    answer = { userId, at: Date.now(), heedsRefusalsFrom: performance.now() }
    show(
      user
        ? { status: 'authenticated', user: replaceEqualDeep(state.user, user) }
        : { status: 'guest', user: null },
    )
  }

  async function forgetFormerViewer(next: SessionUser, signal: AbortSignal): Promise<void> {
    const hasExpired = !next && answer?.doubt !== 'changed'
    await leaveScreens()
    signal.throwIfAborted()
    // An expired sign-in leaves drafts to their writer, who comes back to them.
    if (!hasExpired) clearDrafts(next?.id)
    clearQueryCache(queryClient)
    cancelNativeAuth()
    if (hasExpired) toastError(new AppError('SESSION_EXPIRED', 'Session expired', 401))
  }

  /**
   * The viewer's screens go first, then what they have sent ends, and only then goes the data. Each of these reads again
   * what is on screen, which would happen in nobody's name, or in the next viewer's.
   */
  async function leaveScreens(): Promise<void> {
    show({ status: 'loading', user: null })
    await afterDrawing()
    abortSessionRequests()
  }

  const readAgain = () => void queryClient.invalidateQueries(undefined, { cancelRefetch: false })

  async function awaitAnswerFor(userId: string | null): Promise<void> {
    while (answer?.doubt) {
      try {
        await look()
      } catch (error) {
        // A newer action may have taken the place of the one that has failed.
        if (!running) throw new ApiTransportError(error)
      }
    }
    if (answer?.userId !== userId) throw sessionHasChanged()
  }

  const watch: AuthInterceptor = {
    confirmSession: () => (answer?.doubt ? awaitAnswerFor(answer.userId) : undefined),
    async onUnauthorized(sentAt) {
      if (!answer?.userId || sentAt < answer.heedsRefusalsFrom) return
      const { userId } = answer
      answer.doubt ??= 'expired'
      // The refused call fails only once the answer is in. After a sign-out no screen is left to report it.
      const found = await look().catch(() => null)
      if (found?.id === userId) answer.heedsRefusalsFrom = performance.now() + trustMs
    },
  }

  function hearOtherTab({ data }: MessageEvent<unknown>): void {
    if (data !== sessionChanged) {
      toastError(new TypeError('Invalid authentication session notification'))
      return
    }
    if (answer) answer.doubt = 'changed'
    lookInBackground()
  }

  /** In the browser's memory a page doesn't hear of other tabs, nor of what the next pages of its own tab do. */
  function lookAfterAbsence({ persisted }: PageTransitionEvent): void {
    if (!persisted) return
    if (answer) answer.doubt ??= 'expired'
    lookInBackground()
  }

  const operations: AuthSessionOperations = {
    async exchangeCode(code, verifier, signal) {
      signal?.throwIfAborted()
      const before = answer?.userId
      const user = await run({ kind: 'exchange', code, verifier }, signal)
      // One more account has been linked: its data may have been added to the viewer's.
      if (user && user.id === before) readAgain()
      return user
    },
    async logout() {
      clearPendingTelegramLogin()
      cancelNativeAuth()
      void leaveScreens()
      await run({ kind: 'logout' })
    },
    acceptProfile(profile) {
      const known = state.user
      if (known?.id !== profile.id) throw sessionHasChanged()
      show({ status: 'authenticated', user: replaceEqualDeep(known, profile) })
      // The other tabs show the same person's name, picture and coins.
      if (state.user !== known) profileChannel?.postMessage('profile-changed')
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
      show({ status: 'loading', user: null })
      lookInBackground()
    },
    /** Begins to look after the session, unless it has begun; returns what ends it. */
    start() {
      if (stop) return stop
      clearAbandonedGoogleAuth()
      channel = openBroadcastChannel('auth-session')
      channel?.addEventListener('message', hearOtherTab)
      profileChannel = openBroadcastChannel('profile')
      profileChannel?.addEventListener('message', lookInBackground)
      const stopWatching = setAuthInterceptor(watch)
      const leaving = new AbortController()
      const listen = { signal: leaving.signal }
      window.addEventListener('online', lookIfDue, listen)
      window.addEventListener('visibilitychange', lookIfDue, listen)
      window.addEventListener('pageshow', lookAfterAbsence, listen)
      if (state.status === 'loading') lookInBackground()
      stop = () => {
        stop = undefined
        leaving.abort()
        stopWatching()
        channel?.close()
        profileChannel?.close()
        channel = profileChannel = undefined
        clearTimeout(nextLook)
        running?.ending.abort()
        // Development mounts everything twice: the second start finds nothing running.
        running = undefined
      }
      return stop
    },
  }
}

const sessionHasChanged = () => new AppError('UNAUTHORIZED', 'Authentication session changed', 401)

/** React draws a change of the session in the microtask that follows it. */
const afterDrawing = () => new Promise<void>(queueMicrotask)

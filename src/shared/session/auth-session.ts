import { type QueryClient, replaceEqualDeep } from '@tanstack/react-query'
import {
  ApiTransportError,
  AppError,
  connectionLost,
  isAbortError,
  isPassingFailure,
} from '@/shared/api/errors'
import { toastError } from '@/shared/api/report-error'
import { type SessionWatch, watchCalls } from '@/shared/api/session-watch'
import { openTabChannel } from '@/shared/api/tab-channel'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { forgetDrafts } from '@/shared/drafts/drafts'
import { toast } from '@/shared/ui/toast'
import { rememberFor } from '@/shared/ui/visit-memory'
import { forgetCachedData } from './query-client'
import {
  changesSession,
  LateAnswerError,
  runSessionAction,
  type SessionAction,
} from './session-action'
import { withAuthSessionLock } from './session-lock'
import type { AuthSessionState } from './session-scope'
import { cancelNativeAuth, forgetUnusedMark } from './sign-in/google-auth'
import { clearPendingTelegramLogin } from './sign-in/pending-telegram-login'
import { endViewerCommands } from './viewer-signal'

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

const sessionChanged = 'session-changed'
const nextLookMs = 5000
const connectionToastId = 'session-connection'
/** So long an answer is trusted: after a refusal that turned out to be no sign-out, and in a tab that is seen again. */
const trustMs = 30_000

/**
 * Who the viewer is. The server's session belongs to all tabs: they look at it together, one at a time changes
 * it and tells the others, which then look for themselves.
 */
export function createAuthSession(queryClient: QueryClient) {
  const listeners = new Set<() => void>()
  let state: AuthSessionState = { status: 'loading', user: null }
  let running: AbortController | undefined
  /** What the running action will come to. */
  let outcome: Promise<SessionUser> = Promise.resolve(null)
  let nextLook: ReturnType<typeof setTimeout> | undefined
  let channel: BroadcastChannel | undefined
  let stop: (() => void) | undefined
  /** Whom the last answer named; undefined before the first one. */
  let seenUserId: string | null | undefined
  /** The first look also signs in inside Telegram, until that has been answered. */
  let lookKind: 'bootstrap' | 'verify' = 'bootstrap'
  /** A sign-in or sign-out has begun, and its outcome hasn't been read yet. */
  let isUnsettled = false
  /**
   * Somebody else may be signed in by now; commands then wait for the answer. It is known when somebody signs in or out,
   * here or in another tab. It is possible when the server has refused a call, or when the page was away in the browser's
   * memory: a viewer who is gone then has been forgotten by the server.
   */
  let change: 'known' | 'possible' | undefined
  /** Without a connection it couldn't be found out who the viewer is, and they have been told so. */
  let isCutOff = false
  let lastAnswerAt = 0
  /** The same on the calendar: the page's own clock stands while the device sleeps. */
  let lastAnswerOn = 0
  let trustedUntil = 0

  function show(next: AuthSessionState): void {
    if (next.status === state.status && next.user === state.user) return
    state = next
    for (const listener of listeners) listener()
  }

  function run(action: SessionAction, caller?: AbortSignal): Promise<SessionUser> {
    running?.abort()
    clearTimeout(nextLook)
    nextLook = undefined
    const own = new AbortController()
    running = own
    outcome = carryOut(action, own, caller)
    return outcome
  }

  async function carryOut(
    action: SessionAction,
    own: AbortController,
    caller: AbortSignal | undefined,
  ): Promise<SessionUser> {
    const { signal } = own
    try {
      if (action.kind === 'logout') {
        endViewerCommands()
        clearPendingTelegramLogin()
        cancelNativeAuth()
        show({ status: 'loading', user: null })
      }
      return await performUntilAnswered(action, signal, caller)
    } catch (error) {
      signal.throwIfAborted()
      running = undefined
      recover(error, action)
      throw error
    } finally {
      if (running === own) running = undefined
    }
  }

  /** An answer that is late gives the lock to others before the next question. */
  async function performUntilAnswered(
    action: SessionAction,
    signal: AbortSignal,
    caller: AbortSignal | undefined,
  ): Promise<SessionUser> {
    let next = action
    for (;;) {
      const mode = changesSession(next) ? 'exclusive' : 'shared'
      const perform = () => performLocked(caller?.aborted ? { kind: lookKind } : next, signal)
      try {
        return await withAuthSessionLock(mode, perform, signal)
      } catch (error) {
        if (!(error instanceof LateAnswerError)) throw error
        next = action.kind === 'bootstrap' ? action : { kind: lookKind }
      }
    }
  }

  async function performLocked(action: SessionAction, signal: AbortSignal): Promise<SessionUser> {
    signal.throwIfAborted()
    const { user: before } = state
    let changed = false
    const markChanged = () => {
      changed = true
      isUnsettled = true
      change = 'known'
      lookKind = 'verify'
    }
    try {
      const user = await runSessionAction(action, signal, markChanged)
      signal.throwIfAborted()
      // A profile that was accepted since the question may be newer than the answer.
      if (state.user && state.user !== before) throw new LateAnswerError()
      await settle(user, signal)
      return user
    } finally {
      // Before the lock is free, so that the others look only after us; after a failure too.
      if (changed) channel?.postMessage(sessionChanged)
    }
  }

  async function settle(user: SessionUser, signal: AbortSignal): Promise<void> {
    const userId = user?.id ?? null
    const isSame = userId === seenUserId
    if (seenUserId === undefined) {
      // Nothing of anybody else can be here yet: what the page came with stays while it is refreshed.
      if (user) {
        forgetDrafts(user.id)
        void queryClient.invalidateQueries(undefined, { cancelRefetch: false })
      }
    } else if (!isSame) {
      endViewerCommands()
      // An expired sign-in leaves drafts to their writer, who comes back to them. A sign-out in another tab doesn't.
      if (user || change === 'known') forgetDrafts(user?.id)
      // The former viewer's screens go first: else what they show would be read again in the new viewer's name.
      show({ status: 'loading', user: null })
      await afterDrawing()
      signal.throwIfAborted()
      forgetCachedData(queryClient)
      cancelNativeAuth()
      if (!user && change !== 'known') {
        toastError(new AppError('SESSION_EXPIRED', 'Session expired', 401))
      }
    } else if (isUnsettled) {
      // One more account has been linked: its data may have been added to the viewer's.
      void queryClient.invalidateQueries(undefined, { cancelRefetch: false })
    }
    rememberFor(userId)
    change = undefined
    isUnsettled = false
    tellCutOff(false)
    lookKind = 'verify'
    lastAnswerAt = performance.now()
    lastAnswerOn = Date.now()
    seenUserId = userId
    show(
      user
        ? { status: 'authenticated', user: replaceEqualDeep(state.user, user) }
        : { status: 'guest', user: null },
    )
  }

  /** A failed sign-in or sign-out isn't repeated, only looked at. Whom we know stays until there is an answer. */
  function recover(error: unknown, { kind }: SessionAction): void {
    if (isUnsettled) {
      isUnsettled = false
      if (kind !== 'bootstrap' || !isPassingFailure(error)) {
        lookInBackground()
        return
      }
      // Telegram's signed data hasn't been answered yet: it is sent again with the next look.
      lookKind = 'bootstrap'
    }
    if (state.status === 'loading') {
      tellCutOff(error instanceof ApiTransportError)
      if (!isCutOff) {
        show({ status: 'error', user: null })
        return
      }
    }
    if (isSure()) return
    nextLook = setTimeout(lookIfSeen, nextLookMs)
  }

  /** Nobody waits for a look at somebody who hasn't come into doubt: the next one comes when the page is seen again. */
  const isSure = () => state.status === 'authenticated' && change === undefined

  function tellCutOff(next: boolean): void {
    if (next === isCutOff) return
    isCutOff = next
    if (!next) toast.dismiss(connectionToastId)
    else toast.error(connectionLost, { id: connectionToastId, duration: Number.POSITIVE_INFINITY })
  }

  function lookInBackground(): void {
    run({ kind: lookKind }).catch((error: unknown) => {
      // What will be asked again by itself is nothing that a viewer has to hear of.
      if (!isAbortError(error) && nextLook === undefined && !isSure()) toastError(error)
    })
  }

  /** A tab out of sight waits until it is seen. */
  function lookIfSeen(): void {
    if (document.visibilityState === 'visible') lookInBackground()
  }

  function lookUnlessBusy(): void {
    if (!running) lookInBackground()
  }

  function openChannel(): BroadcastChannel | undefined {
    const opened = openTabChannel('auth-session')
    opened?.addEventListener('message', ({ data }: MessageEvent<unknown>) => {
      if (data === sessionChanged) {
        change = 'known'
        lookUnlessBusy()
      } else toastError(new TypeError('Invalid authentication session notification'))
    })
    return opened
  }

  async function awaitAnswerFor(userId: string | null): Promise<void> {
    if (!running) lookInBackground()
    while (running) {
      try {
        await outcome
      } catch (error) {
        if (!running) throw new ApiTransportError(error)
      }
    }
    if (seenUserId !== userId) throw sessionHasChanged()
  }

  const watch: SessionWatch = {
    confirmViewer() {
      if (seenUserId === undefined || !change) return undefined
      return awaitAnswerFor(seenUserId)
    },
    async hearRefusal(sentAt) {
      if (state.status !== 'authenticated' || sentAt < lastAnswerAt) return
      if (performance.now() < trustedUntil) return
      const { user } = state
      change ??= 'possible'
      if (!running && nextLook === undefined) lookInBackground()
      // The refused call fails only once the answer is in. After a sign-out no screen is left to report it.
      const answer = await outcome.catch(() => null)
      if (answer?.id === user.id) trustedUntil = performance.now() + trustMs
    },
  }

  const operations: AuthSessionOperations = {
    async exchangeCode(code, verifier, signal) {
      signal?.throwIfAborted()
      return run({ kind: 'exchange', code, verifier }, signal)
    },
    async logout() {
      await run({ kind: 'logout' })
    },
    acceptProfile(profile) {
      if (state.user?.id !== profile.id) throw sessionHasChanged()
      const known = state.user
      const next = replaceEqualDeep(known, profile)
      show({ status: 'authenticated', user: next })
      // The other tabs show the same person's name, picture and coins.
      if (next !== known) channel?.postMessage(sessionChanged)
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
      forgetUnusedMark()
      channel = openChannel()
      const stopWatching = watchCalls(watch)
      const lookIfDue = () => {
        if (nextLook !== undefined) lookInBackground()
      }
      window.addEventListener('online', lookIfDue)
      const lookWhenSeen = () => {
        if (document.visibilityState !== 'visible') return
        lookIfDue()
        // Meanwhile the profile may have been changed on another device.
        const isOld = Math.abs(Date.now() - lastAnswerOn) > trustMs
        if (state.status === 'authenticated' && isOld) lookUnlessBusy()
      }
      window.addEventListener('visibilitychange', lookWhenSeen)
      // In the browser's memory a page doesn't hear of other tabs, nor of what the next pages of its own tab do.
      const lookAfterAbsence = ({ persisted }: PageTransitionEvent) => {
        if (!persisted) return
        change ??= 'possible'
        lookUnlessBusy()
      }
      window.addEventListener('pageshow', lookAfterAbsence)
      if (!running && state.status === 'loading') lookInBackground()
      stop = () => {
        stop = undefined
        stopWatching()
        window.removeEventListener('online', lookIfDue)
        window.removeEventListener('visibilitychange', lookWhenSeen)
        window.removeEventListener('pageshow', lookAfterAbsence)
        channel?.close()
        channel = undefined
        clearTimeout(nextLook)
        nextLook = undefined
        running?.abort()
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

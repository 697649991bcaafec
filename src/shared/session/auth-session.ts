import type { QueryClient } from '@tanstack/react-query'
import { AppError, isAbortError } from '@/shared/api/errors'
import { toastError } from '@/shared/api/report-error'
import { onUnauthorized } from '@/shared/api/unauthorized'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { forgetDrafts } from '@/shared/drafts/drafts'
import { forgetCachedData } from './query-client'
import { runSessionAction, type SessionAction } from './session-action'
import { authSessionChannelName, withAuthSessionLock } from './session-lock'
import type { AuthSessionState } from './session-scope'
import { cancelNativeAuth } from './sign-in/google-auth'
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
const loading: AuthSessionState = { status: 'loading', user: null }

/**
 * Who the viewer is. The server's session belongs to all tabs: each of them checks and changes it under one
 * lock and tells the others of a change, which then look for themselves.
 */
export function createAuthSession(queryClient: QueryClient) {
  const listeners = new Set<() => void>()
  let state = loading
  let running: AbortController | undefined
  let channel: BroadcastChannel | undefined
  /** Whom the last completed check found; undefined before the first one. */
  let seenUserId: string | null | undefined
  /** A failed sign-in or sign-out isn't repeated: a retry only looks at what came of it. */
  let retryKind: 'bootstrap' | 'verify' = 'bootstrap'

  function setState(next: AuthSessionState): void {
    if (next === state) return
    state = next
    for (const listener of listeners) listener()
  }

  async function run(action: SessionAction, caller?: AbortSignal): Promise<SessionUser> {
    caller?.throwIfAborted()
    running?.abort()
    const own = new AbortController()
    running = own
    retryKind = action.kind === 'bootstrap' ? 'bootstrap' : 'verify'
    setState(loading)
    try {
      prepare(action)
      return await withAuthSessionLock(
        () => perform(caller?.aborted ? { kind: 'verify' } : action, own.signal),
        own.signal,
      )
    } catch (error) {
      own.signal.throwIfAborted()
      setState({ status: 'error', user: null })
      throw error
    } finally {
      if (running === own) running = undefined
    }
  }

  function prepare({ kind }: SessionAction): void {
    if (kind === 'logout') {
      endViewerCommands()
      forgetDrafts()
      clearPendingTelegramLogin()
      cancelNativeAuth()
    }
    if (kind === 'logout' || kind === 'exchange') forgetCachedData(queryClient)
  }

  async function perform(action: SessionAction, signal: AbortSignal): Promise<SessionUser> {
    signal.throwIfAborted()
    let changed = false
    const markChanged = () => {
      changed = true
      retryKind = 'verify'
    }
    try {
      const user = await runSessionAction(action, signal, markChanged)
      signal.throwIfAborted()
      settle(user)
      return user
    } finally {
      // Before the lock is free, so that the others look only after us; after a failure too.
      if (changed) channel?.postMessage(sessionChanged)
    }
  }

  function settle(user: SessionUser): void {
    const userId = user?.id ?? null
    if (seenUserId === undefined) {
      // Nothing of anybody else can be here yet: what the page came with stays while it is refreshed.
      if (user) void queryClient.invalidateQueries()
    } else if (userId !== seenUserId) {
      endViewerCommands()
      forgetCachedData(queryClient)
      cancelNativeAuth()
    }
    // An expired sign-in leaves them to their writer, who comes back to them.
    if (user) forgetDrafts(user.id)
    seenUserId = userId
    setState(user ? { status: 'authenticated', user } : { status: 'guest', user: null })
  }

  function runInBackground(kind: 'bootstrap' | 'verify'): void {
    run({ kind }).catch((error: unknown) => {
      if (!isAbortError(error)) toastError(error)
    })
  }

  function verifyUnlessBusy(): void {
    if (!running) runInBackground('verify')
  }

  function openChannel(): BroadcastChannel | undefined {
    if (!globalThis.BroadcastChannel) return undefined
    const opened = new BroadcastChannel(authSessionChannelName)
    opened.onmessage = ({ data }: MessageEvent<unknown>) => {
      if (data === sessionChanged) verifyUnlessBusy()
      else toastError(new TypeError('Invalid authentication session notification'))
    }
    return opened
  }

  const operations: AuthSessionOperations = {
    exchangeCode: (code, verifier, signal) => run({ kind: 'exchange', code, verifier }, signal),
    logout: async () => {
      await run({ kind: 'logout' })
    },
    acceptProfile(profile) {
      if (state.user?.id !== profile.id || seenUserId !== profile.id) {
        throw new AppError('UNAUTHORIZED', 'Authentication session changed', 401)
      }
      setState({ status: 'authenticated', user: profile })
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
      if (state.status === 'error') runInBackground(retryKind)
    },
    /** Begins to look after the session; returns what ends it. */
    start() {
      channel = openChannel()
      const stopListening = onUnauthorized(verifyUnlessBusy)
      if (!running && state.status === 'loading') runInBackground('bootstrap')
      return () => {
        stopListening()
        channel?.close()
        channel = undefined
        running?.abort()
        // Development mounts everything twice: the second start finds nothing running.
        running = undefined
      }
    },
  }
}

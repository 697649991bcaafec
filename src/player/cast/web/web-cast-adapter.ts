/*
 * Implements the cast adapter on top of a single page-wide session. Connecting claims that slot
 * before the device picker opens, and each later command names its operation, so a command from an
 * outdated one is rejected as cancelled. Snapshots flow from the session to the registered
 * listeners, and disconnecting also returns the last one.
 */
import type { CastSnapshot } from '../../common/player-media'
import type { CastAdapter } from '../cast-adapter'
import { type CastErrorCode, castError } from '../cast-error'
import { endCastSession } from './cast-media'
import { castSdk } from './cast-sdk'
import { WebCastSession } from './web-cast-session'

/** The SDK has one session for the whole page, whichever player started it. */
let current: WebCastSession | null = null
const listeners = new Set<(snapshot: CastSnapshot) => void>()

function notifyListeners(snapshot: CastSnapshot): void {
  // Iterates over a copy, so a listener that is added during a round first hears the next
  // snapshot.
  for (const listener of [...listeners]) listener(snapshot)
}

function requireCastOperation(operationId: string): WebCastSession {
  if (current?.id !== operationId || current.closed) throw castError('cancelled')
  return current
}

/** Casts through the browser's SDK. Needs `loadCastSdk` to have resolved with true. */
export const webCastAdapter: CastAdapter = {
  async connect({ operationId }) {
    if (current) throw castError('busy')
    const session = new WebCastSession(operationId, notifyListeners)
    // Claimed before the first `await`, so a second call is rejected as busy while the picker is
    // open.
    current = session
    try {
      await openSession(session)
    } catch (error) {
      session.close()
      if (current === session) current = null
      throw castError(connectionErrorCode(error))
    }
  },
  load: async (request) => requireCastOperation(request.operationId).load(request),
  apply: async ({ operationId, resourceId, ...command }) =>
    requireCastOperation(operationId).apply(resourceId, command),
  audio: async ({ operationId, resourceId, audioTrack }) =>
    requireCastOperation(operationId).audio(resourceId, audioTrack),
  volume: async ({ operationId, volume, muted }) =>
    requireCastOperation(operationId).volume(volume, muted),
  suspend: async ({ operationId }) => requireCastOperation(operationId).suspend(),
  async disconnect({ operationId }) {
    // An operation that doesn't hold the slot has nothing to close, and the one that does keeps
    // running.
    if (current?.id !== operationId) return undefined
    const session = current
    // While the device picker is open, no second one can be opened.
    if (session.isAttached) current = null
    return session.close()
  },
  async addListener(_event, listener) {
    listeners.add(listener)
    return { remove: async () => void listeners.delete(listener) }
  },
}

async function openSession(session: WebCastSession): Promise<void> {
  const context = castSdk().cast.framework.CastContext.getInstance()
  await context.requestSession()
  const castSession = context.getCurrentSession()
  // The operation may have been disconnected while the picker was open. A device chosen after that
  // is released at once instead of being attached to a closed session.
  if (session.closed) {
    if (castSession) endCastSession(castSession, session.id)
    throw castError('cancelled')
  }
  if (!castSession) throw castError('connection')
  session.attach(castSession)
}

function connectionErrorCode(error: unknown): CastErrorCode {
  const { CANCEL, RECEIVER_UNAVAILABLE } = castSdk().chrome.cast.ErrorCode
  // Accepts an object with a `code` as well as a bare code. Anything other than a cancellation or
  // an unavailable receiver ends up as `connect`.
  const code = error instanceof Object && 'code' in error ? error.code : error
  if (code === CANCEL || code === 'cancelled') return 'cancelled'
  return code === RECEIVER_UNAVAILABLE ? 'receiver' : 'connect'
}

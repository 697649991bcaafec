/*
 * Turns whatever was thrown into a plain stage and kind: a failure that already has them is passed
 * on, and the rest is assigned to the API stage.
 */
import { ApiProtocolError, ApiTransportError, AppError } from '@/shared/api/errors/api-errors'
import { type PlayerFailure, PlayerSourceError } from '../common/player-failure'

/** Maps any error of `resolvePlayerMedia` to its stage and kind. */
export function classifyPlayerSourceFailure(error: unknown): PlayerFailure {
  if (error instanceof PlayerSourceError) return error.failure
  const stage = 'source_api'
  if (error instanceof AppError) {
    return { stage, kind: 'api', code: error.code, status: error.status }
  }
  if (error instanceof ApiProtocolError) {
    return { stage, kind: 'api_protocol', status: error.status }
  }
  // Even a thrown value that isn't an error gets a result here.
  return { stage, kind: error instanceof ApiTransportError ? 'network' : 'unknown' }
}

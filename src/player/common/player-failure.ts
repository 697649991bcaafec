/*
 * Describes a playback failure as a union told apart by stage and kind, and carries it through
 * thrown errors. Checking both fields gives access to that case's data, such as an HTTP status or
 * the hls.js details. Handlers should read `failure`, since the error's message is the same for
 * every case.
 */
import type { ApiErrorCode } from '@/shared/contracts/errors.contract'

interface HlsFailure {
  kind: 'hls'
  type: string
  details: string
  /** The status of the failed response, if there was one. */
  status: number | null
}

/** Why an episode couldn't be played, by stage. */
export type PlayerFailure =
  | { stage: 'source_api'; kind: 'api'; code: ApiErrorCode; status: number }
  | { stage: 'source_api'; kind: 'api_protocol'; status: number }
  | { stage: 'source_api'; kind: 'network' | 'unknown' }
  | { stage: 'source_lookup'; kind: 'http'; status: number }
  | { stage: 'source_lookup'; kind: 'network' | 'payload' | 'empty' }
  | ({ stage: 'source_manifest' } & HlsFailure)
  | { stage: 'source_manifest'; kind: 'initialization' | 'payload' | 'empty' }
  | {
      stage: 'media_binding'
      kind: 'native'
      code: number
      format: 'mp4' | 'hls'
      networkState: number
      readyState: number
    }
  | ({ stage: 'media_binding' } & HlsFailure)
  | { stage: 'media_binding'; kind: 'unsupported_format' | 'initialization' }
  | { stage: 'media_audio'; kind: 'audio_selection' }

export class PlayerSourceError extends Error {
  /**
   * A literal rather than the class's own name, which minification may change.
   */
  override readonly name = 'PlayerSourceError'
  readonly failure: PlayerFailure

  constructor(failure: PlayerFailure, cause?: unknown) {
    // The original error stays available as `cause`.
    super('Player source failed', { cause })
    this.failure = failure
  }
}

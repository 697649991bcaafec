import type { CastSnapshot, PlayerAudioTrack, RemoteCommand } from '../shared/player-media'

/** One turn of playing on a television, from the choice of it to the way back. */
interface OperationRequest {
  operationId: string
}

/** One source that the television was given within it. */
interface ResourceRequest extends OperationRequest {
  resourceId: string
}

/** A dub as the stream itself names it. */
export type CastAudioTrack = Pick<PlayerAudioTrack, 'name' | 'language'>

export interface CastLoadRequest extends ResourceRequest {
  url: string
  position: number
  playbackRate: number
  title: string
  contentType: 'video/mp4' | 'application/vnd.apple.mpegurl'
  audioTrack: CastAudioTrack | null
}

/**
 * What plays on a television: the Android app's own plugin, or a browser's Google Cast. Whatever fails, fails
 * with a `code`; "cancelled" is no failure.
 */
export interface CastAdapter {
  /** Lets the viewer choose a television. */
  connect(request: OperationRequest): Promise<void>
  /** Resolves once the television stands at the position, in the dub that was asked for. */
  load(request: CastLoadRequest): Promise<void>
  apply(request: ResourceRequest & RemoteCommand): Promise<void>
  audio(request: ResourceRequest & { audioTrack: CastAudioTrack }): Promise<void>
  volume(request: OperationRequest & { volume: number; muted: boolean }): Promise<void>
  /** Stops what plays and keeps the television. */
  suspend(request: OperationRequest): Promise<void>
  /** Gives the last that is known, unless the operation was over already. */
  disconnect(request: OperationRequest): Promise<CastSnapshot | undefined>
  addListener(
    event: 'state',
    listener: (snapshot: CastSnapshot) => void,
  ): Promise<{ remove: () => Promise<void> }>
}

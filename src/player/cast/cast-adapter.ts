import type { CastSnapshot, PlayerAudioTrack, RemoteCommand } from '../common/player-media'

/** Identifies a cast session, from choosing the device until disconnecting. */
interface OperationRequest {
  operationId: string
}

/** Identifies a source that was loaded in this session. */
interface ResourceRequest extends OperationRequest {
  resourceId: string
}

/** An audio track as the stream names it. */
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
 * Google Cast through the Android app's plugin or the browser's SDK. Every failure carries a `code`; "cancelled" is
 * no failure.
 */
export interface CastAdapter {
  /** Opens the device picker. */
  connect(request: OperationRequest): Promise<void>
  /** Resolves once the device is ready at the position, with the requested audio track. */
  load(request: CastLoadRequest): Promise<void>
  apply(request: ResourceRequest & RemoteCommand): Promise<void>
  audio(request: ResourceRequest & { audioTrack: CastAudioTrack }): Promise<void>
  volume(request: OperationRequest & { volume: number; muted: boolean }): Promise<void>
  /** Stops playback but keeps the device connected. */
  suspend(request: OperationRequest): Promise<void>
  /** Returns the last known state, or nothing if the operation was already over. */
  disconnect(request: OperationRequest): Promise<CastSnapshot | undefined>
  addListener(
    event: 'state',
    listener: (snapshot: CastSnapshot) => void,
  ): Promise<{ remove: () => Promise<void> }>
}

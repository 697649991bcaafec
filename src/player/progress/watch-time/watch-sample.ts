import { isPlayerPlaybackRate } from '@/shared/contracts/player-catalog.contract'
import type { WatchProgressReport } from '@/shared/contracts/watch-sessions.contract'
import { readMediaSnapshot } from '../../media/media-snapshot'

/** The playback state in a report. The session and sequence number are added when it is sent. */
export type WatchSample = Omit<WatchProgressReport, 'session_id' | 'sequence'>

/** Null while the duration is unknown. */
export function readWatchSample(video: HTMLVideoElement): WatchSample | null {
  const snapshot = readMediaSnapshot(video)
  const { ready, currentTime, duration, playbackRate, paused, ended, seeking, buffering } = snapshot
  if (!ready || duration === 0) return null
  if (!isPlayerPlaybackRate(playbackRate)) throw new RangeError('Unsupported watch playback rate')
  if (!Number.isFinite(currentTime) || currentTime < 0) {
    throw new RangeError('Invalid watch position')
  }
  return {
    current_time_seconds: currentTime,
    duration_seconds: duration,
    playback_rate: playbackRate,
    is_playing: !paused && !ended && !buffering && !seeking,
    event: 'heartbeat',
  }
}

import type { MediaCommand } from '../terms/player-media'
import { readMediaSnapshot } from './media-snapshot'
import { getRemotePlayback } from './remote-playbacks'

/** Does what is asked of a video, here or on a television; resolves once it is done. */
export async function applyMediaCommand(
  video: HTMLVideoElement,
  command: MediaCommand,
): Promise<void> {
  const remote = getRemotePlayback(video)
  if (remote) {
    await remote.apply({
      position: readMediaSnapshot(video).currentTime,
      playing: remote.playing,
      playbackRate: remote.playbackRate,
      seek: command.position !== undefined,
      ...command,
    })
    return
  }
  const { position, playbackRate, playing } = command
  if (position !== undefined) video.currentTime = position
  if (playbackRate !== undefined) video.playbackRate = playbackRate
  if (playing) await video.play()
  else if (playing === false) video.pause()
}

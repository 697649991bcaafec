import type { MediaCommand } from '../common/player-media'
import { readMediaSnapshot } from './media-snapshot'
import { getRemotePlayback } from './remote-playbacks'

/** Controls a video locally or on the cast device. Resolves once the command is executed. */
export async function applyMediaCommand(
  video: HTMLVideoElement,
  command: MediaCommand,
): Promise<void> {
  const remote = getRemotePlayback(video)
  if (remote) {
    const { currentTime, ended } = readMediaSnapshot(video)
    // Playing an ended video restarts it; the element does that itself.
    const restarts = ended && command.playing === true
    await remote.apply({
      position: restarts ? 0 : currentTime,
      playing: remote.playing,
      playbackRate: remote.playbackRate,
      seek: restarts || command.position !== undefined,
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

/*
 * Renders the play or pause button and the elapsed time next to the total length. Clicks go to the
 * interaction part, while the playing state, clock and duration come from the media part.
 */
import { Pause, Play } from 'lucide-react'
import { StableWidthLabel } from '@/shared/ui/controls/stable-width-label'
import { formatDuration } from '@/shared/ui/text/format-duration'
import { type PlaybackClock, usePlaybackTime } from '../../media/playback-clock'
import type { PlayerParts } from '../player-parts'

export function PlaybackToggle({ player }: { player: PlayerParts }) {
  const { isPlaying, clock, duration } = player.media
  const length = formatDuration(duration)
  return (
    <>
      <button
        type="button"
        className="btn btn-icon on-media"
        aria-label={isPlaying ? 'Пауза' : 'Воспроизвести'}
        onClick={player.interaction.togglePlaybackWithVisual}
      >
        {isPlaying ? <Pause className="icon" /> : <Play className="icon fill-current" />}
      </button>
      <span className="player-time num">
        <StableWidthLabel alternatives={[length]}>
          <CurrentTime clock={clock} />
        </StableWidthLabel>
        {` / ${length}`}
      </span>
    </>
  )
}

/**
 * A component of its own, so that the clock's updates rerender this text and not the button beside
 * it.
 */
function CurrentTime({ clock }: { clock: PlaybackClock }) {
  return usePlaybackTime(clock, ({ currentTime }) => formatDuration(currentTime))
}

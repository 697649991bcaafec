/*
 * Joins the playback clock with a slider that shows the played and buffered share of the video.
 * While the viewer drags, a local time replaces the clock's in the track, thumb and spoken value,
 * and nothing is sent to the player until the slider commits the final time to `handleSeek`.
 */
import { useState } from 'react'
import { formatDuration } from '@/shared/ui/text/format-duration'
import { usePlaybackTime } from '../../media/playback-clock'
import { gestureConfig } from '../interaction/gesture-config'
import type { PlayerParts } from '../player-parts'
import { PlayerSlider } from './player-slider'

/** Seeks once, when the viewer releases the slider. */
export function PlayerSeekBar({ player }: { player: PlayerParts }) {
  const { clock, duration, videoError, handleSeek } = player.media
  const currentTime = usePlaybackTime(clock, (time) => time.currentTime)
  const bufferedPercent = usePlaybackTime(clock, (time) => time.bufferedPercent)
  const [draggedTime, setDraggedTime] = useState<number | null>(null)
  const [hoveredTime, setHoveredTime] = useState<number | null>(null)

  // Unknown (NaN) and endless durations count as no length, so nothing is divided by them below.
  const hasLength = Number.isFinite(duration) && duration > 0
  const enabled = hasLength && !videoError
  // Setting state during render makes React render again at once, and the null check ends the
  // loop. Without the reset, an interrupted drag would freeze the shown time.
  if (!enabled && draggedTime !== null) setDraggedTime(null)
  if (!enabled && hoveredTime !== null) setHoveredTime(null)
  const shownTime = draggedTime ?? currentTime
  // 30 of 120 seconds gives 25; a time beyond the duration stays at 100.
  const percentOf = (time: number) => (hasLength ? Math.min((time / duration) * 100, 100) : 0)
  return (
    <PlayerSlider
      label="Позиция воспроизведения"
      value={hasLength ? shownTime : 0}
      valueText={`${formatDuration(shownTime)} из ${formatDuration(duration)}`}
      max={hasLength ? duration : 0}
      step={0.1}
      keyStep={gestureConfig.seekStepSeconds}
      disabled={!enabled}
      onSlide={setDraggedTime}
      onCommit={(time) => {
        setDraggedTime(null)
        handleSeek(time)
      }}
      onCancel={() => setDraggedTime(null)}
      onHover={setHoveredTime}
    >
      <i />
      <i style={{ width: `${bufferedPercent}%` }} />
      <i style={{ width: `${percentOf(shownTime)}%` }} />
      {hasLength && <b style={{ left: `${percentOf(shownTime)}%` }} />}
      {enabled && hoveredTime !== null && (
        <output style={{ left: `clamp(1.5rem, ${percentOf(hoveredTime)}%, 100% - 1.5rem)` }}>
          {formatDuration(hoveredTime)}
        </output>
      )}
    </PlayerSlider>
  )
}

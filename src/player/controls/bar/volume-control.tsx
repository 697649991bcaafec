/*
 * Renders a mute button and, where the volume can be set, a slider from 0 to 1. Both show the
 * effective volume, and each value goes to `handleVolumeChange` while sliding, with no separate
 * commit.
 */
import { Volume2, VolumeX } from 'lucide-react'
import { useSettableVolume } from '../../media/state/use-settable-volume'
import { gestureConfig } from '../interaction/gesture-config'
import type { PlayerParts } from '../player-parts'
import { PlayerSlider } from './player-slider'

/** Hidden on phones, which have volume buttons. */
export function VolumeControl({ player }: { player: PlayerParts }) {
  const { muted, volume, toggleMute, handleVolumeChange } = player.media
  const isSettable = useSettableVolume()
  // Muting shows 0 without touching `volume`, so the slider returns to that value once `muted` is
  // false.
  const effectiveVolume = muted ? 0 : volume
  // Rounding hides floating-point noise: 0.29 * 100 is 28.999999999999996 and becomes "29%".
  const percent = `${Math.round(effectiveVolume * 100)}%`
  return (
    <>
      <button
        type="button"
        className="btn btn-icon on-media max-sm:hidden"
        aria-label={effectiveVolume === 0 ? 'Включить звук' : 'Выключить звук'}
        onClick={toggleMute}
      >
        {effectiveVolume === 0 ? <VolumeX className="icon" /> : <Volume2 className="icon" />}
      </button>
      {isSettable && (
        <PlayerSlider
          label="Громкость"
          value={effectiveVolume}
          valueText={percent}
          max={1}
          step={0.01}
          keyStep={gestureConfig.volumeStep}
          className="volume"
          onSlide={handleVolumeChange}
        >
          <i />
          <i />
          <i style={{ width: percent }} />
          <b style={{ left: percent }} />
        </PlayerSlider>
      )}
    </>
  )
}

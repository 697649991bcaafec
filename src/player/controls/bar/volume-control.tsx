import { Volume2, VolumeX } from 'lucide-react'
import { gestureConfig } from '../interaction/gesture-config'
import { PlayerSlider } from './player-slider'

interface VolumeControlProps {
  muted: boolean
  volume: number
  onToggleMute: () => void
  onVolumeChange: (volume: number) => void
}

/** Not on phones, which have buttons of their own for it. */
export function VolumeControl(props: VolumeControlProps) {
  const { muted, volume, onToggleMute, onVolumeChange } = props
  const heard = muted ? 0 : volume
  const percent = `${Math.round(heard * 100)}%`
  return (
    <>
      <button
        type="button"
        className="btn btn-icon on-media max-sm:hidden"
        aria-label={heard === 0 ? 'Включить звук' : 'Выключить звук'}
        onClick={onToggleMute}
      >
        {heard === 0 ? <VolumeX className="icon" /> : <Volume2 className="icon" />}
      </button>
      <PlayerSlider
        label="Громкость"
        value={heard}
        valueText={percent}
        max={1}
        step={0.01}
        keyStep={gestureConfig.volumeStep}
        className="volume"
        onSlide={onVolumeChange}
      >
        <i />
        <i />
        <i style={{ width: percent }} />
        <b style={{ left: percent }} />
      </PlayerSlider>
    </>
  )
}

import { Button } from '@/shared/ui/controls/button'

interface NextEpisodeCountdownProps {
  seconds: number | undefined
  onCancel: () => void
}

/** Covers the video after its end until the next episode starts automatically. */
export function NextEpisodeCountdown({ seconds, onCancel }: NextEpisodeCountdownProps) {
  return (
    <div className="player-note bg-black">
      <p>
        Следующая серия через <span className="num">{seconds}</span> с
      </p>
      <Button size="sm" variant="outline" onClick={onCancel}>
        Отмена
      </Button>
    </div>
  )
}

import { Play } from 'lucide-react'
import type { PlayerModel } from '../model/use-player-model'

interface PlayerPreviewProps {
  player: PlayerModel
  visible: boolean
}

/** A picture of what is to come, with the button that starts it. */
export function PlayerPreview({ player, visible }: PlayerPreviewProps) {
  const { media, feedback } = player.state
  const canPlay = media.currentSource !== null && media.duration > 0 && !media.videoError
  return (
    <div className="player-preview" data-visible={visible || undefined} inert={!visible}>
      {feedback.previewImages.map((image, index) => (
        <img
          key={image}
          src={image}
          alt=""
          className="cover"
          data-shown={index === feedback.previewIndex || undefined}
        />
      ))}
      <div className="player-start">
        <PreviewHeading player={player} />
        <button
          type="button"
          className="btn btn-primary btn-icon"
          aria-label="Начать просмотр"
          data-pressed={feedback.previewButtonClicked || undefined}
          disabled={!canPlay}
          onClick={player.actions.onPreviewPlay}
        >
          <Play className="icon" />
        </button>
      </div>
    </div>
  )
}

function PreviewHeading({ player }: { player: PlayerModel }) {
  const { currentEpisodeLabel, currentSeasonNumber, seasons } = player.state.catalog
  if (!currentEpisodeLabel) return null
  return (
    <p className="type-page text-center max-sm:hidden">
      {currentEpisodeLabel}
      {seasons.length > 1 && currentSeasonNumber && (
        <span className="type-meta on-media block">{currentSeasonNumber} сезон</span>
      )}
    </p>
  )
}

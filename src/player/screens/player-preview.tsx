import { Play } from 'lucide-react'
import { formatEpisodeLabel } from '../episodes/episode-labels'
import type { PlayerModel } from '../model/use-player-model'

interface PlayerPreviewProps {
  player: PlayerModel
  visible: boolean
}

/** A picture of what is to come, with the button that starts it. */
export function PlayerPreview({ player, visible }: PlayerPreviewProps) {
  const { catalog, media, preview } = player
  const canPlay = catalog.currentSource !== null && media.duration > 0 && !media.videoError
  return (
    <div className="player-preview" data-visible={visible || undefined} inert={!visible}>
      {preview.images.map((image, index) => (
        <img
          key={image}
          src={image}
          alt=""
          className="cover"
          data-shown={index === preview.index || undefined}
        />
      ))}
      <div className="player-start">
        <PreviewHeading player={player} />
        <button
          type="button"
          className="btn btn-primary btn-icon"
          aria-label="Начать просмотр"
          data-pressed={preview.isStarted || undefined}
          disabled={!canPlay}
          onClick={player.onPreviewPlay}
        >
          <Play className="icon" />
        </button>
      </div>
    </div>
  )
}

/** A film in one piece has no number to show. */
function PreviewHeading({ player }: { player: PlayerModel }) {
  const { currentTranslation, currentEpisode, currentSeason, seasons } = player.catalog
  const isNumbered = !player.isMovie || currentTranslation?.episode_numbering === 'edition'
  if (!currentEpisode || !isNumbered) return null
  return (
    <p className="type-page text-center max-sm:hidden">
      {formatEpisodeLabel(currentEpisode)}
      {seasons.length > 1 && currentSeason && (
        <span className="type-meta on-media block">{currentSeason.number} сезон</span>
      )}
    </p>
  )
}

/*
 * Shows the pictures and the start button that cover the video before playback. Both parts stay
 * mounted while hidden and only switch attributes, so styles can animate the change, and inert
 * keeps the hidden button out of reach of focus and clicks. The pictures and the start action come
 * from player.preview, the readiness of the button from the catalog and media.
 */
import { LoaderCircle, Play } from 'lucide-react'
import { formatEpisodeLabel } from '@/player/episodes/episode-labels'
import type { PlayerModel } from '../use-player-model'

interface PlayerPreviewProps {
  player: PlayerModel
  /**
   * False becomes undefined in data-visible, because React would otherwise write the text "false"
   * and a selector for the bare attribute would still match.
   */
  visible: boolean
}

/** The episode's picture before playback starts. */
export function PlayerPreview({ player, visible }: PlayerPreviewProps) {
  // All pictures are in the page at once and the index marks one: with three images and index 1,
  // only the second gets data-shown. Each address is also the React key, so the list must hold no
  // duplicates.
  const { images, index: shown } = player.preview
  if (images.length === 0) return null
  return (
    <div className="player-preview" data-visible={visible || undefined} inert={!visible}>
      {images.map((image, index) => (
        <img
          key={image}
          src={image}
          alt=""
          className="cover"
          data-shown={index === shown || undefined}
        />
      ))}
    </div>
  )
}

/** The episode's name and the large start button. */
export function PlayerStart({ player, visible }: PlayerPreviewProps) {
  const { catalog, media, preview } = player
  // A duration of 0 or NaN fails the comparison, so the button waits with a spinner until the
  // length is known.
  const canPlay = catalog.currentSource !== null && media.duration > 0 && !media.videoError
  return (
    <div className="player-start" data-visible={visible || undefined} inert={!visible}>
      <PreviewHeading player={player} />
      <button
        type="button"
        className="btn btn-primary btn-icon"
        aria-label="Начать просмотр"
        aria-busy={!canPlay}
        data-pressed={preview.isStarted || undefined}
        disabled={!canPlay}
        onClick={preview.playPreview}
      >
        {canPlay ? <Play className="icon" /> : <LoaderCircle className="icon spin" />}
      </button>
    </div>
  )
}

function PreviewHeading({ player }: { player: PlayerModel }) {
  const { currentEpisode, currentSeason, seasons } = player.catalog
  // A single video has no episode name worth showing, and without an episode there is nothing to
  // format.
  if (!currentEpisode || player.isSingleVideo) return null
  return (
    <p className="type-page text-center max-sm:hidden">
      {formatEpisodeLabel(currentEpisode)}
      {seasons.length > 1 && currentSeason && (
        <span className="type-meta on-media block">{currentSeason.number} сезон</span>
      )}
    </p>
  )
}

/*
 * Draws what lies over the player before viewing starts: a set of preview pictures, and the
 * heading with the start button. Both parts take `visible` from the parent and stay mounted when
 * hidden, marked `inert` so that they can't be focused or clicked.
 */
import { LoaderCircle, Play } from 'lucide-react'
import type { PlayerModel } from '../model/use-player-model'

interface PlayerPreviewProps {
  player: PlayerModel
  visible: boolean
}

/** Pictures of what is to come. */
export function PlayerPreview({ player, visible }: PlayerPreviewProps) {
  const { previewImages, previewIndex } = player.state.feedback
  // The pictures below are all in the page at once and only the one at `previewIndex` is marked as
  // shown. Their addresses serve as React keys, so they have to be distinct.
  if (previewImages.length === 0) return null
  return (
    <div className="player-preview" data-visible={visible || undefined} inert={!visible}>
      {previewImages.map((image, index) => (
        <img
          key={image}
          src={image}
          alt=""
          className="cover"
          data-shown={index === previewIndex || undefined}
        />
      ))}
    </div>
  )
}

/** Says what is to come, and starts it. */
export function PlayerStart({ player, visible }: PlayerPreviewProps) {
  const { media, feedback } = player.state
  // A duration that is not yet known fails `> 0`, be it 0 or NaN, so the button stays disabled
  // with a spinner until the length has arrived.
  const canPlay = media.currentSource !== null && media.duration > 0 && !media.videoError
  return (
    <div className="player-start" data-visible={visible || undefined} inert={!visible}>
      <PreviewHeading player={player} />
      <button
        type="button"
        className="btn btn-primary btn-icon"
        aria-label="Начать просмотр"
        aria-busy={!canPlay}
        data-pressed={feedback.previewButtonClicked || undefined}
        disabled={!canPlay}
        onClick={player.actions.onPreviewPlay}
      >
        {canPlay ? <Play className="icon" /> : <LoaderCircle className="icon spin" />}
      </button>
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

/*
 * Renders the offer of the next episode from the autoNext part of the player model. A single
 * recording becomes a plain button that starts it at once; otherwise a menu passes the chosen
 * value to the same skipToNextEpisode. The close button beside either form only calls
 * dismissBanner.
 */
import { SkipForward, X } from 'lucide-react'
import { PlayerOptionSelect } from '@/player/controls/player-option-select'
import type { PlayerModel } from '../use-player-model'

/** Offers the next episode, or a choice if there are several recordings of it. */
export function NextEpisodeBanner({ player }: { player: PlayerModel }) {
  const { nextEpisodeOptions, nextEpisodeLabel, isNextSeason, ...autoNext } = player.autoNext
  // Taking two entries is enough to tell one recording from several. An empty list leaves both
  // undefined and falls through to the menu, so only.value is never read without an option.
  const [only, another] = nextEpisodeOptions
  const prefix = isNextSeason ? 'Следующий сезон' : 'Далее'
  // Spoken label of the single button, which names the action in full; the visible text uses the
  // shorter prefix.
  const action = isNextSeason ? 'Перейти к следующему сезону' : 'Перейти к следующей серии'
  return (
    <div className="player-next">
      {only && !another ? (
        <button
          type="button"
          className="select"
          aria-label={`${action}: ${nextEpisodeLabel}`}
          title={`${prefix}: ${nextEpisodeLabel}`}
          onClick={() => autoNext.skipToNextEpisode(only.value)}
        >
          <SkipForward className="icon" />
          {prefix}: {nextEpisodeLabel}
        </button>
      ) : (
        <PlayerOptionSelect
          icon={SkipForward}
          label={isNextSeason ? 'Следующий сезон' : 'Следующая серия'}
          value={null}
          summary={nextEpisodeLabel}
          options={nextEpisodeOptions}
          onChange={autoNext.skipToNextEpisode}
          layout="overlay"
        />
      )}
      <button
        type="button"
        className="btn btn-icon on-media"
        aria-label="Скрыть предложение следующей серии"
        onClick={autoNext.dismissBanner}
      >
        <X className="icon" />
      </button>
    </div>
  )
}

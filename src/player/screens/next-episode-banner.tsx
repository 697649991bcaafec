/*
 * Shows the offer to go on to the next episode or season, with a button that dismisses it. Both
 * the direct button and the menu end in `onSkipToNextEpisode` with an option's value, so the
 * action needn't know which of them was used.
 */
import { SkipForward, X } from 'lucide-react'
import { PlayerOptionSelect } from '../controls/player-option-select'
import type { PlayerModel } from '../model/use-player-model'

/** Offers what comes next; of several recordings the viewer chooses one. */
export function NextEpisodeBanner({ player }: { player: PlayerModel }) {
  const { state, actions } = player
  const { nextEpisodeOptions: options, nextEpisodeLabel: label, isNextSeason } = state.feedback
  // Two names are enough to tell one option from several: a single option becomes a plain button
  // that passes `only.value`, and two or more leave `another` set and open a menu. An empty list
  // also falls to the menu, which then has no options.
  const [only, another] = options
  const prefix = isNextSeason ? 'Следующий сезон' : 'Далее'
  const action = isNextSeason ? 'Перейти к следующему сезону' : 'Перейти к следующей серии'
  return (
    <div className="player-next">
      {only && !another ? (
        <button
          type="button"
          className="select"
          aria-label={`${action}: ${label}`}
          title={`${prefix}: ${label}`}
          onClick={() => actions.onSkipToNextEpisode(only.value)}
        >
          <SkipForward className="icon" />
          {prefix}: {label}
        </button>
      ) : (
        <PlayerOptionSelect
          icon={SkipForward}
          label={isNextSeason ? 'Следующий сезон' : 'Следующая серия'}
          value={null}
          summary={label}
          options={options}
          onChange={actions.onSkipToNextEpisode}
          portalContainer={state.refs.portalContainer}
          layout="overlay"
        />
      )}
      <button
        type="button"
        className="btn btn-icon on-media"
        aria-label="Скрыть предложение следующей серии"
        onClick={actions.onDismissNextEpisodeBanner}
      >
        <X className="icon" />
      </button>
    </div>
  )
}

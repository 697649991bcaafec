/*
 * Renders the row of menus from which a viewer picks what to watch, and the button for watching
 * together. The values come from the catalog state and each choice goes out through the model's
 * actions, so the row keeps no state of its own. Menus that would offer no real choice are left
 * out, and the button appears only when there is an action for it.
 */
import { Layers, ListVideo, Users } from 'lucide-react'
import { PlayerOptionSelect } from '../controls/player-option-select'
import { isGroupableRelease } from '../dubs/dub-names'
import { episodeOptions } from '../episodes/episode-labels'
import type { PlayerModel } from '../model/use-player-model'
import { DubMenu } from './dub-menu'

/** The choice of a dub, a season and an episode. */
export function CatalogSelectorRow({ player }: { player: PlayerModel }) {
  const { state, actions } = player
  const { catalog } = state
  // A season is shown by its `number` but chosen by its index in `seasons`: if the list starts
  // with season 2, picking "2 сезон" passes 0 to `onSeasonChange`.
  const { seasons, episodes, selectedEpisode, currentTranslation } = catalog
  // A film gets the episode menu only when it has several parts, while a series gets it even with
  // a single episode.
  const { isMovie } = state.layout
  const { portalContainer } = state.refs
  return (
    <>
      <DubMenu
        {...catalog}
        onTranslationChange={actions.onTranslationChange}
        onAudioTrackChange={actions.onAudioTrackChange}
        portalContainer={portalContainer}
      />
      {seasons.length > 1 && (
        <PlayerOptionSelect
          icon={Layers}
          label="Сезон"
          value={catalog.selectedSeason}
          options={seasons.map(({ number }, value) => ({ value, label: `${number} сезон` }))}
          onChange={actions.onSeasonChange}
          portalContainer={portalContainer}
          layout="catalog"
        />
      )}
      {(!isMovie || episodes.length > 1) && (
        <PlayerOptionSelect
          icon={ListVideo}
          label={isMovie ? 'Часть' : 'Серия'}
          value={selectedEpisode}
          options={episodeOptions(
            episodes,
            selectedEpisode,
            isGroupableRelease(currentTranslation),
          )}
          onChange={actions.onEpisodeChange}
          portalContainer={portalContainer}
          layout="catalog"
          searchable
        />
      )}
      {actions.onWatchParty && (
        <button
          type="button"
          className="select"
          aria-label="Смотреть вместе"
          title="Смотреть вместе"
          onClick={actions.onWatchParty}
        >
          <Users className="icon" />
          <span className="max-sm:hidden">Смотреть вместе</span>
        </button>
      )}
    </>
  )
}

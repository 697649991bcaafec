/*
 * Builds the row of menus from the catalog in the player model, and hands each choice straight
 * back to the catalog's setters. The row keeps no state of its own. A menu with nothing to choose
 * is left out: seasons need at least two entries, and a movie's parts do too, while a series shows
 * its episode menu even for a single episode.
 */
import { Layers, ListVideo, Users } from 'lucide-react'
import { PlayerOptionSelect } from '../controls/player-option-select'
import { isGroupableRelease } from '../dubs/dub-names'
import { episodeOptions } from '../episodes/episode-labels'
import { DubMenu } from './dub-menu'
import type { PlayerModel } from './use-player-model'

/** The menus for dub, season and episode. */
export function CatalogSelectorRow({ player }: { player: PlayerModel }) {
  const { catalog, isMovie } = player
  // A season's option value is its index in this array, not its number. With seasons 1 and 3,
  // choosing "3 сезон" passes 1 to setSelectedSeason.
  const { seasons, episodes, selectedEpisode, currentTranslation } = catalog
  return (
    <>
      <DubMenu player={player} />
      {seasons.length > 1 && (
        <PlayerOptionSelect
          icon={Layers}
          label="Сезон"
          value={catalog.selectedSeason}
          options={seasons.map(({ number }, value) => ({ value, label: `${number} сезон` }))}
          onChange={catalog.setSelectedSeason}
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
          onChange={catalog.setSelectedEpisode}
          layout="catalog"
          searchable
        />
      )}
      <WatchTogetherButton player={player} />
    </>
  )
}

/** Creates a watch room that continues at the viewer's position. */
function WatchTogetherButton({ player }: { player: PlayerModel }) {
  const { provider, media, playbackRate, onWatchParty } = player
  const { activeSelection, currentEpisode } = player.catalog
  // A room needs a video to begin with, so the button is absent until both a selection and its
  // episode exist, and wherever no onWatchParty handler is given.
  if (!onWatchParty || !activeSelection || !currentEpisode) return null

  // The clock is read at the click, so the room gets the position of that moment and not that of
  // the last render.
  const openRoom = () =>
    onWatchParty({
      provider,
      source_token: currentEpisode.source_token,
      current_time_seconds: media.clock.read().currentTime,
      is_playing: media.isPlaying,
      playback_rate: playbackRate,
    })
  return (
    <button
      type="button"
      className="select"
      aria-label="Смотреть вместе"
      title="Смотреть вместе"
      onClick={openRoom}
    >
      <Users className="icon" />
      <span className="@max-[40rem]:hidden">Смотреть вместе</span>
    </button>
  )
}

/*
 * Chooses between a notice for an unreleased title, a note for a watch room, and the ordinary
 * player. The release check comes first, so a room address doesn't get past it.
 */
import { Link, useSearchParams } from 'react-router'
import { EpisodePlayerSlot } from '@/player/player-slot'
import { EpisodePlayerPlace } from '@/player/screens/player-place'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-words'

/** Where the title is watched: alone, or in the room that the address names. */
export function AnimeViewing({ anime }: { anime: AnimeDetailResponse }) {
  const [parameters] = useSearchParams()
  if (anime.status === 'NOT_YET_RELEASED') {
    return <p className="text-muted-foreground">Просмотр станет доступен после выхода аниме.</p>
  }
  // An empty `watchRoom` counts as none. The link below drops the parameter, which brings up the
  // ordinary player, and replaces the history entry.
  if (parameters.get('watchRoom')) {
    return (
      <EpisodePlayerPlace>
        <div className="player-note">
          <p>Совместный просмотр мы ещё строим.</p>
          <Link to={`/anime/${anime.id}`} replace className="btn">
            Обычный просмотр
          </Link>
        </div>
      </EpisodePlayerPlace>
    )
  }
  // The key remounts the player for another title, so no state carries over.
  return (
    <EpisodePlayerSlot
      key={anime.id}
      animeId={anime.id}
      malId={anime.mal_id}
      format={anime.format}
      title={animeDisplayTitle(anime)}
    />
  )
}

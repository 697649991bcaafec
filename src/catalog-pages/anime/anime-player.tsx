/*
 * Connects the episode player to the viewer's session and to watch rooms. When a party is
 * requested, the player hands over its playback state: a guest is sent to sign in, otherwise a
 * private room is created from that state.
 */
import { useLocation, useNavigate } from 'react-router'
import { KodikPlayer } from '@/player/episode-player/episode-player'
import { useReleasedEpisodes } from '@/player/episodes/use-released-episodes'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import type { WatchInitialPlaybackState } from '@/shared/contracts/watch-rooms.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { signInPathFrom } from '@/shared/urls/sign-in-redirect'
import { useWatchPartyCreate } from '@/watch-rooms/use-watch-party-create'

/** The player of a title's page, from which a watch party can be started. */
export function AnimePlayer({ anime }: { anime: AnimeDetailResponse }) {
  useReleasedEpisodes(anime)
  const { status } = useAuthSession()
  const navigate = useNavigate()
  // Worked out during render, since `useLocation` is a hook and can't be called inside the
  // handler.
  const signInPath = signInPathFrom(useLocation())
  const { createRoom, isCreating } = useWatchPartyCreate(anime.id)

  function startWatchParty(playback_state: WatchInitialPlaybackState): void {
    if (status === 'guest') navigate(signInPath)
    else createRoom({ anime_id: anime.id, playback_state, visibility: 'private' })
  }
  // While a room is being created the player gets no handler, so it can't request a second one.
  return (
    <KodikPlayer
      animeId={anime.id}
      malId={anime.mal_id}
      format={anime.format}
      title={animeDisplayTitle(anime)}
      onWatchParty={isCreating ? undefined : startWatchParty}
    />
  )
}

import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react'
import { useLocation, useNavigate, useNavigationType, useSearchParams } from 'react-router'
import {
  EpisodePlayerLoading,
  EpisodePlayerPlaceholder,
} from '@/player/episode-player/player-placeholder'
import { LazyPlayer, lazyPlayer } from '@/player/lazy-player'
import { PlayerPrefetch } from '@/player/player-prefetch'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { onDemand } from '@/shared/ui/on-demand/on-demand'
import { watchHash } from '@/shared/urls/catalog-paths'
import { WatchRoomPlaceholder } from '@/watch-rooms/room/watch-room-placeholder'

const animePlayer = lazyPlayer(() => import('./anime-player'))
const watchRoom = onDemand(() => import('@/watch-rooms/room/watch-party-section'))

/** The player's place while the title is on its way. All that the player waits for begins here. */
export function WatchSectionSkeleton({ animeId }: { animeId: number }) {
  useEffect(() => {
    // The player itself asks again, and tells of a failure.
    animePlayer.load().catch(() => {})
  }, [])
  return (
    <InSight>
      <PlayerPrefetch animeId={animeId} />
      <EpisodePlayerPlaceholder />
    </InSight>
  )
}

/** Where the title is watched: alone, or in the room that the address names. */
export function AnimeWatchSection({ anime }: { anime: AnimeDetailResponse }) {
  const [parameters] = useSearchParams()
  const navigate = useNavigate()
  if (anime.status === 'NOT_YET_RELEASED') {
    return <p className="text-muted-foreground">Просмотр станет доступен после выхода аниме.</p>
  }
  const roomId = parameters.get('watchRoom')
  if (!roomId) {
    return (
      <InSight>
        <LazyPlayer
          code={animePlayer}
          fallback={
            <>
              <PlayerPrefetch animeId={anime.id} />
              <EpisodePlayerLoading />
            </>
          }
        >
          {({ AnimePlayer }) => <AnimePlayer key={anime.id} anime={anime} />}
        </LazyPlayer>
      </InSight>
    )
  }
  return (
    <InSight key={roomId}>
      <LazyPlayer code={watchRoom} fallback={<WatchRoomPlaceholder label="Загрузка…" />}>
        {({ WatchPartySection }) => (
          <WatchPartySection
            anime={anime}
            roomId={roomId}
            inviteToken={parameters.get('watchInvite')}
            onClose={() => navigate(`/anime/${anime.id}`, { replace: true })}
          />
        )}
      </LazyPlayer>
    </InSight>
  )
}

/**
 * A viewer who follows an invitation, or a link that says "watch", came for the film and not for the top of the page.
 * The browser finds the place itself when it loads the document or goes back.
 */
function InSight({ children }: { children: ReactNode }) {
  const place = useRef<HTMLDivElement>(null)
  const { hash, search } = useLocation()
  const navigation = useNavigationType()
  const isRoom = new URLSearchParams(search).has('watchRoom')
  const isWanted = isRoom || (hash === watchHash && navigation !== 'POP')
  useLayoutEffect(() => {
    if (!isWanted) return
    const show = () => place.current?.scrollIntoView()
    show()
    // A new page whose address has no hash has gone to its top meanwhile.
    const frame = requestAnimationFrame(show)
    return () => cancelAnimationFrame(frame)
  }, [isWanted])
  return (
    <div
      ref={place}
      id={watchHash.slice(1)}
      className="viewing"
      data-room={isRoom ? '' : undefined}
    >
      {children}
    </div>
  )
}

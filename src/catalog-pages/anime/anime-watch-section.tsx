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

/** Starts to load the player while the title's details are loading. */
export function WatchSectionSkeleton({ animeId }: { animeId: number }) {
  useEffect(() => {
    // The player retries, and shows the error.
    animePlayer.load().catch(() => {})
  }, [])
  return (
    <ScrollIntoView>
      <PlayerPrefetch animeId={animeId} />
      <EpisodePlayerPlaceholder />
    </ScrollIntoView>
  )
}

/** The player, or the watch party whose id is in the URL. */
export function AnimeWatchSection({ anime }: { anime: AnimeDetailResponse }) {
  const [parameters] = useSearchParams()
  const navigate = useNavigate()
  if (anime.status === 'NOT_YET_RELEASED') {
    return <p className="text-muted-foreground">Просмотр станет доступен после выхода аниме.</p>
  }
  const roomId = parameters.get('watchRoom')
  if (!roomId) {
    return (
      <ScrollIntoView>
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
      </ScrollIntoView>
    )
  }
  return (
    <ScrollIntoView key={roomId}>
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
    </ScrollIntoView>
  )
}

/**
 * Scrolls to the player for viewers who come from an invitation or a link to watch. The browser restores the scroll
 * position on a reload and on back navigation.
 */
function ScrollIntoView({ children }: { children: ReactNode }) {
  const container = useRef<HTMLDivElement>(null)
  const { hash, search } = useLocation()
  const navigation = useNavigationType()
  const isRoom = new URLSearchParams(search).has('watchRoom')
  const shouldScroll = isRoom || (hash === watchHash && navigation !== 'POP')
  useLayoutEffect(() => {
    if (!shouldScroll) return
    const scroll = () => container.current?.scrollIntoView()
    scroll()
    // After a navigation without a hash the page is scrolled to the top first.
    const frame = requestAnimationFrame(scroll)
    return () => cancelAnimationFrame(frame)
  }, [shouldScroll])
  return (
    <div
      ref={container}
      id={watchHash.slice(1)}
      className="viewing"
      data-room={isRoom ? '' : undefined}
    >
      {children}
    </div>
  )
}

import { type ReactNode, useEffect, useRef } from 'react'
import { useNavigate, useSearchParams } from 'react-router'
import { PlayerSlot } from '@/player/player-slot'
import { EpisodePlayerLoading } from '@/player/screens/player-place'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { atRest, onDemand } from '@/shared/ui/on-demand/on-demand'
import { WatchRoomWait } from '@/watch-rooms/room/watch-room-wait'

const animePlayer = onDemand(atRest(() => import('./anime-player')))
const watchRoom = onDemand(() => import('@/watch-rooms/room/watch-party-section'))

/** Where the title is watched: alone, or in the room that the address names. */
export function AnimeViewing({ anime }: { anime: AnimeDetailResponse }) {
  const [parameters] = useSearchParams()
  const navigate = useNavigate()
  if (anime.status === 'NOT_YET_RELEASED') {
    return <p className="text-muted-foreground">Просмотр станет доступен после выхода аниме.</p>
  }
  const roomId = parameters.get('watchRoom')
  if (!roomId) {
    return (
      <PlayerSlot code={animePlayer} place={<EpisodePlayerLoading />}>
        {({ AnimePlayer }) => <AnimePlayer key={anime.id} anime={anime} />}
      </PlayerSlot>
    )
  }
  return (
    <InSight key={roomId}>
      <PlayerSlot code={watchRoom} place={<WatchRoomWait label="Загрузка…" />}>
        {({ WatchPartySection }) => (
          <WatchPartySection
            anime={anime}
            roomId={roomId}
            inviteToken={parameters.get('watchInvite')}
            onClose={() => navigate(`/anime/${anime.id}`, { replace: true })}
          />
        )}
      </PlayerSlot>
    </InSight>
  )
}

/** Whoever follows an invitation came for the room, not for the top of the page. */
function InSight({ children }: { children: ReactNode }) {
  const place = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // After the page has gone to its top, as every new one does.
    const frame = requestAnimationFrame(() => place.current?.scrollIntoView())
    return () => cancelAnimationFrame(frame)
  }, [])
  return (
    <div ref={place} className="room-in-sight">
      {children}
    </div>
  )
}

import { lazy, Suspense, useEffect, useState } from 'react'
import { Link, useSearchParams } from 'react-router'
import { EpisodePlayerLoading, EpisodePlayerPlace } from '@/player/screens/player-place'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-words'
import { Button } from '@/shared/ui/button'
import { whenIdle } from '@/shared/ui/on-demand/on-demand'
import { SlotBoundary } from '@/shared/ui/slot-boundary'

/** The player loads once the page has come to rest. */
const KodikPlayer = lazy(async () => {
  await new Promise<void>(whenIdle)
  const { KodikPlayer } = await import('@/player/episode-player')
  return { default: KodikPlayer }
})

/** Where the title is watched: alone, or in the room that the address names. */
export function AnimeViewing({ anime }: { anime: AnimeDetailResponse }) {
  const [parameters] = useSearchParams()
  const [isMounted, setMounted] = useState(false)
  useEffect(() => setMounted(true), [])

  if (anime.status === 'NOT_YET_RELEASED') {
    return <p className="text-muted-foreground">Просмотр станет доступен после выхода аниме.</p>
  }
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
  if (!isMounted) return <EpisodePlayerLoading />
  return (
    <SlotBoundary problem={<PlayerProblem />}>
      <Suspense fallback={<EpisodePlayerLoading />}>
        <KodikPlayer
          key={anime.id}
          animeId={anime.id}
          malId={anime.mal_id}
          format={anime.format}
          title={animeDisplayTitle(anime)}
        />
      </Suspense>
    </SlotBoundary>
  )
}

function PlayerProblem() {
  return (
    <EpisodePlayerPlace>
      <div className="player-note">
        <p role="alert">Плеер не загрузился. Проверьте соединение и обновите страницу.</p>
        <Button onClick={() => location.reload()}>Обновить страницу</Button>
      </div>
    </EpisodePlayerPlace>
  )
}

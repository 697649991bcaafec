import type { ReactNode } from 'react'
import { Link, useSearchParams } from 'react-router'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'

/** Where the title is watched: alone, or in the room that the address names. */
export function AnimeViewing({ anime }: { anime: AnimeDetailResponse }) {
  const [parameters] = useSearchParams()
  if (anime.status === 'NOT_YET_RELEASED') {
    return <p className="text-muted-foreground">Просмотр станет доступен после выхода аниме.</p>
  }
  if (parameters.get('watchRoom')) {
    return (
      <PlayerPlace>
        <p>Совместный просмотр мы ещё строим: комнаты откроются вместе с плеером.</p>
        <Link to={`/anime/${anime.id}`} replace className="btn">
          Обычный просмотр
        </Link>
      </PlayerPlace>
    )
  }
  return (
    <PlayerPlace>
      <p>Плеер мы ещё строим. Скоро серии можно будет смотреть прямо здесь.</p>
    </PlayerPlace>
  )
}

/**
 * As large as the player with the menus under it, so that nothing moves when the player, which loads after
 * the page, takes this place.
 */
function PlayerPlace({ children }: { children: ReactNode }) {
  return (
    <div className="player bleed bg-surface">
      <div className="player-picture grid place-content-center justify-items-center gap-4 p-4 text-center text-muted-foreground">
        {children}
      </div>
      <div className="player-top sm:hidden">
        <div className="h-11" />
      </div>
    </div>
  )
}

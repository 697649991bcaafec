import { LoaderCircle } from 'lucide-react'
import type { ReactNode } from 'react'
import '../controls/player.css'

/** As large as the player, with the strip of menus that phones have below the video, to prevent layout shift. */
export function PlayerPlaceholder({ children }: { children: ReactNode }) {
  return (
    <div className="player">
      <div className="player-picture">{children}</div>
      <div className="player-top sm:hidden">
        <div className="h-11" />
      </div>
    </div>
  )
}

/** The placeholder of the whole episode player, with its provider tabs. */
export function EpisodePlayerPlaceholder(props: { role?: 'status'; children?: ReactNode }) {
  return (
    <div className="episode-player" role={props.role}>
      <div className="player-sources" />
      <PlayerPlaceholder>{props.children}</PlayerPlaceholder>
    </div>
  )
}

export function EpisodePlayerLoading() {
  return (
    <EpisodePlayerPlaceholder role="status">
      <LoadingNote />
    </EpisodePlayerPlaceholder>
  )
}

/** Delayed, because most videos load before it could be read. */
export function LoadingNote() {
  return (
    <div className="player-note animate-[appear_var(--base)_0.5s_backwards] noscript:hidden">
      <LoaderCircle className="icon spin" />
      <p>Загрузка видео…</p>
    </div>
  )
}

import { LoaderCircle } from 'lucide-react'
import type { ReactNode } from 'react'
import '../controls/player.css'

/**
 * As large as the player, with the menus that phones have under the picture, so that nothing moves when the
 * player comes.
 */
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

/** Stands in for the whole player, which begins with the choice of a source. */
export function EpisodePlayerPlaceholder(props: { role?: 'status'; children?: ReactNode }) {
  return (
    <div className="episode-player" role={props.role}>
      <div className="player-sources" />
      <PlayerPlaceholder>{props.children}</PlayerPlaceholder>
    </div>
  )
}

/** Stands in for the whole player before anything is known of what it will play. */
export function EpisodePlayerLoading() {
  return (
    <EpisodePlayerPlaceholder role="status">
      <LoadingNote />
    </EpisodePlayerPlaceholder>
  )
}

/** Most videos are quicker than its words. */
export function LoadingNote() {
  return (
    <div className="player-note animate-[appear_var(--base)_0.5s_backwards] noscript:hidden">
      <LoaderCircle className="icon spin" />
      <p>Загрузка видео…</p>
    </div>
  )
}

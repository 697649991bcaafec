import { LoaderCircle } from 'lucide-react'
import type { ReactNode } from 'react'
import '../controls/player.css'

/**
 * As large as the player, with the menus that phones have under the picture, so that nothing moves when the
 * player takes this place.
 */
export function PlayerPlace({ children }: { children: ReactNode }) {
  return (
    <div className="player">
      <div className="player-picture">{children}</div>
      <div className="player-top sm:hidden">
        <div className="h-11" />
      </div>
    </div>
  )
}

/** The place of the whole player, as long as there is none: it begins with the choice of a source. */
export function EpisodePlayerPlace(props: { role?: 'status'; children?: ReactNode }) {
  return (
    <div className="episode-player" role={props.role}>
      <div className="player-sources" />
      <PlayerPlace>{props.children}</PlayerPlace>
    </div>
  )
}

/** The place of the whole player, before anything is known of what it will play. */
export function EpisodePlayerLoading() {
  return (
    <EpisodePlayerPlace role="status">
      <LoadingNote />
    </EpisodePlayerPlace>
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

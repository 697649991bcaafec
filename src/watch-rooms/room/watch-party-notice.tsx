/*
 * Puts a titled message where the player would be, with one main action and, after it, any buttons
 * passed as children.
 */
import type { ReactNode } from 'react'
import { EpisodePlayerPlaceholder } from '@/player/episode-player/player-placeholder'
import { Button } from '@/shared/ui/controls/button'

interface WatchPartyNoticeProps {
  title: string
  description: string
  actionLabel: string
  onAction: () => void
  /** More buttons. */
  children?: ReactNode
}

/** Replaces the player when the room isn't available. */
export function WatchPartyNotice(props: WatchPartyNoticeProps) {
  // The alert role has screen readers announce the notice as it takes the player's place, since
  // focus isn't moved to it.
  return (
    <EpisodePlayerPlaceholder>
      <div className="player-note" role="alert">
        <h3 className="type-title">{props.title}</h3>
        <p className="text-(--on-media-muted)">{props.description}</p>
        <div className="status-actions">
          <Button onClick={props.onAction}>{props.actionLabel}</Button>
          {props.children}
        </div>
      </div>
    </EpisodePlayerPlaceholder>
  )
}

/*
 * Shows an entry of a library or custom list: as the usual card when its title is present, and as
 * a plain panel with the id when it is null.
 */
import { memo } from 'react'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeListStatus } from '@/shared/contracts/library.contract'
import { ListStatusControl } from '../library/list-status-control'
import { AnimeCard, type AnimeCardExtras } from './anime-card'
import { PosterStatusBadge } from './poster-status-badge'

interface AnimeCollectionCardProps extends AnimeCardExtras {
  /** From the library or a custom list. */
  entry: { anilist_id: number; anime: AnimeResponse | null }
  /**
   * When set, its badge takes the place of `statusNode`. Otherwise the caller's `statusNode` is
   * shown.
   */
  status?: AnimeListStatus
}

/** An entry whose title no longer exists can still be edited and removed. */
export const AnimeCollectionCard = memo(function AnimeCollectionCard({
  entry: { anilist_id: anilistId, anime },
  status,
  ...extras
}: AnimeCollectionCardProps) {
  const statusBadge = status && <PosterStatusBadge status={status} />
  if (anime) {
    return <AnimeCard {...extras} anime={anime} statusNode={statusBadge ?? extras.statusNode} />
  }
  // Of the extras only `actionNode` is used here. The others, such as `path` and `footerNode`,
  // have no effect without a title.
  return (
    <div className="poster poster-off">
      <div className="card-top">
        <div>
          <ListStatusControl anilistId={anilistId} variant="compact" />
        </div>
        <div>{extras.actionNode}</div>
      </div>
      <div className="grid justify-items-start gap-2">
        <p>Аниме {anilistId} недоступно</p>
        {statusBadge}
      </div>
    </div>
  )
})

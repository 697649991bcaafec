/*
 * Looks up the label, icon and colour of a list status in a shared table and draws them as a
 * badge. The label also serves as accessible name and tooltip.
 */
import type { AnimeListStatus } from '@/shared/contracts/library.contract'
import { animeListStatusLabels } from '@/shared/ui/anime/list-statuses'

/** Shows a list status that can't be changed here. */
export function PosterStatusBadge({ status }: { status: AnimeListStatus }) {
  const { label, icon: StatusIcon, colorClassName } = animeListStatusLabels[status]
  return (
    <span className="poster-badge" role="img" aria-label={label} title={label}>
      <StatusIcon className={`icon icon-sm ${colorClassName}`} />
      <span className="fold-told">{label}</span>
    </span>
  )
}

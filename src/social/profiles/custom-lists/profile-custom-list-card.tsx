/*
 * A card that links to a custom list and shows its first poster and the number of its entries. The
 * list given as a prop supplies name and owner; the entries come from a separate query that waits
 * until the card has been seen. The owner also gets the menu, whose deletion runs here so that the
 * card can swap the menu for a spinner.
 */
import { useQuery } from '@tanstack/react-query'
import { Folder, LoaderCircle } from 'lucide-react'
import { Link } from 'react-router'
import { customListQuery, deleteCustomList } from '@/catalog/custom-lists/custom-list-api'
import { CountPlaceholder } from '@/catalog/library/count-placeholder'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import { invalidateCustomLists } from '@/shared/api/queries/invalidation-rules'
import type { CustomListResponse } from '@/shared/contracts/custom-lists.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { AnimePoster, posterGridSizes } from '@/shared/ui/anime/anime-image'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { useOnceVisible } from '@/shared/ui/hooks/use-once-visible'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toasts/toast'
import { CustomListMenu } from './custom-list-menu'

interface ProfileCustomListCardProps {
  list: CustomListResponse
  canEdit: boolean
}

/** A custom list with the poster of its first anime. */
export function ProfileCustomListCard({ list, canEdit }: ProfileCustomListCardProps) {
  const session = useAuthSession()
  // Both are needed: `canEdit` says that the place allows editing, the ids say that the viewer
  // owns this list.
  const isOwner = canEdit && session.user?.id === list.user_id
  // Without an owner the scope is null, and the menu that calls `remove` isn't shown either.
  const { run, pending: isDeleting } = useScopedOperation(isOwner ? list.user_id : null, {
    refresh: invalidateCustomLists,
  })
  const remove = () =>
    void run(async (signal) => {
      // A failed request throws here, so the toast below is skipped.
      await deleteCustomList(list.id, { signal })
      // `onSuccess` isn't called: the card unmounts when the list is gone.
      toast.success('Список удалён')
    })
  // A long page of lists thus doesn't request every list's details at once.
  const { ref, visible } = useOnceVisible<HTMLElement>()
  // Switched off during deletion too, or a refetch could ask for a list that is already gone.
  const detail = useQuery({
    ...customListQuery(session, list.id),
    enabled: visible && !isDeleting,
  })
  // Missing until loaded, which the badge shows as a placeholder; a loaded empty list shows 0.
  const entries = availableData(detail)?.entries
  // Undefined for an empty list as well as before loading. The folder icon takes the poster's
  // place, unless the query failed and its alert is shown.
  const cover = entries?.[0]?.anime
  return (
    <article ref={ref} className="card">
      <Link to={`/list/${list.id}`} className="card-link" aria-label={list.name} />
      <div className="poster list-tile">
        {cover ? (
          <AnimePoster anime={cover} alt="" sizes={posterGridSizes} loading="lazy" />
        ) : (
          !detail.error && <Folder className="icon" />
        )}
        <h3 className="type-card clamp-2">{list.name}</h3>
        <QueryErrorAlert query={detail} text={describeError} />
        <div className="card-top">
          <div>
            <span className="poster-badge">
              <Folder className="icon icon-xs" />
              {entries ? entries.length : <CountPlaceholder />} АНИМЕ
            </span>
          </div>
          <div>
            {isDeleting ? (
              <span className="poster-badge" role="status" aria-label="Удаляем список">
                <LoaderCircle className="icon icon-sm spin" />
              </span>
            ) : (
              isOwner && <CustomListMenu list={list} onDelete={remove} />
            )}
          </div>
        </div>
      </div>
    </article>
  )
}

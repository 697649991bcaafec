/*
 * Shows a user's anime in pages of eight under status tabs. The parent owns the filter and the
 * shown length; this component only reports the next view through onViewChange. Entries flow from
 * the library query into groups by status, and the active group is cut to the current length.
 * Loading, failure and an empty library each change what surrounds or replaces the list.
 */
import { ChevronUp, Library } from 'lucide-react'
import { useMemo } from 'react'
import { Link } from 'react-router'
import { AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { AnimeCollectionCard } from '@/catalog/cards/anime-collection-card'
import { AnimeListLayout } from '@/catalog/cards/anime-list-layout'
import { useUserAnimeList } from '@/catalog/library/library-api'
import { ListStatusTabs } from '@/catalog/library/list-status-tabs'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import type { AnimeListEntryResponse } from '@/shared/contracts/library.contract'
import {
  type CollectionStatusFilter,
  groupByCollectionStatus,
} from '@/shared/ui/anime/list-statuses'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { ProfileSectionTitle } from '../profile-section-title'

const pageSize = 8
const libraryPath = '/my-list'

export interface CollectionView {
  filter: CollectionStatusFilter
  /** How many anime are shown. */
  length: number
}

/**
 * Used while the parent passes undefined, which lets it hold no view until the first change.
 */
const initialView: CollectionView = { filter: 'all', length: pageSize }

interface ProfileCollectionProps {
  userId: string
  isOwnProfile: boolean
  view: CollectionView | undefined
  onViewChange: (view: CollectionView) => void
}

/** A user's library, filtered by status. */
export function ProfileCollection(props: ProfileCollectionProps) {
  const { userId, isOwnProfile, view = initialView, onViewChange } = props
  const { filter, length } = view
  const library = useUserAnimeList(userId)
  const entries = availableData(library)
  // While there are no entries, the groups are built from an empty array, so the lines below need
  // no loading case.
  const groups = useMemo(() => groupByCollectionStatus(entries ?? []), [entries])
  const shown = useMemo(() => groups[filter].slice(0, length), [groups, filter, length])
  // With 20 anime and a length of 8, 12 are hidden. The next press makes the length 16 and leaves
  // 4; at 24, slice stops at the end and the button goes away.
  const hidden = groups[filter].length - shown.length

  const { isPending } = library
  const problem = <QueryErrorAlert query={library} text={describeError} />
  // Missing entries don't count as empty. The test uses the whole library, not the active group,
  // so the tabs stay when just one status has no anime.
  const isEmpty = entries !== undefined && groups.all.length === 0
  // Without entries, the alert stands alone. Another user's empty library also gets no heading or
  // tabs, while the owner's goes on to the invitation below. If there are entries, the alert sits
  // above them.
  if (!isPending && (!entries || (isEmpty && !isOwnProfile))) return problem
  return (
    <section>
      <ProfileSectionTitle
        title="Базовая коллекция"
        linkTo={isOwnProfile ? libraryPath : undefined}
      />
      <div className="mb-4 empty:hidden">{problem}</div>
      {isPending && (
        <p role="status" className="sr-only">
          Загрузка коллекции
        </p>
      )}
      {isEmpty ? (
        <EmptyCollection />
      ) : (
        <>
          <ListStatusTabs
            activeKey={filter}
            onChange={(next) => onViewChange({ filter: next, length: pageSize })}
          />
          <AnimeListLayout
            items={shown}
            keyOf={idOf}
            renderItem={cardOf}
            isLoading={isPending}
            skeleton={<AnimeCardSkeleton />}
            skeletonCount={pageSize}
          />
        </>
      )}
      <div className="mt-4 flex flex-wrap justify-center gap-2 empty:hidden">
        {hidden > 0 && (
          <Button
            variant="secondary"
            onClick={() => onViewChange({ filter, length: length + pageSize })}
          >
            Загрузить еще ({hidden})
          </Button>
        )}
        {length > pageSize && (
          <Button variant="ghost" onClick={() => onViewChange({ filter, length: pageSize })}>
            <ChevronUp className="icon" />
            Свернуть
          </Button>
        )}
      </div>
    </section>
  )
}

/**
 * Defined outside the component, so these two functions keep their identity between renders.
 */
const idOf = ({ anilist_id: id }: AnimeListEntryResponse) => id
const cardOf = (entry: AnimeListEntryResponse) => (
  <AnimeCollectionCard
    entry={entry}
    status={entry.status}
    reactionValue={entry.reaction}
    ratingPosition="left"
  />
)

/**
 * Addresses the owner of the library; the early return above handles other users' empty libraries.
 */
function EmptyCollection() {
  return (
    <StatusPanel
      icon={Library}
      headingLevel="h3"
      role="status"
      title="Здесь будут ваши аниме"
      description="Начните добавлять тайтлы в список, чтобы получать лучшие рекомендации."
      actions={
        <div className="status-actions">
          <Button asChild variant="secondary">
            <Link to={libraryPath}>В библиотеку</Link>
          </Button>
        </div>
      }
    />
  )
}

/*
 * Lists the entries of a custom list as cards, with a remove button on each card for the owner. A
 * click passes the entry's anilist_id up through onRemove, and the caller decides what happens
 * next. The renderer and the cards are memoized, so the handler should keep its identity between
 * renders.
 */
import { Library, X } from 'lucide-react'
import { memo, useCallback } from 'react'
import { AnimeCollectionCard } from '@/catalog/cards/anime-collection-card'
import { AnimeListLayout } from '@/catalog/cards/anime-list-layout'
import type { CustomListEntryResponse } from '@/shared/contracts/custom-lists.contract'
import { Button } from '@/shared/ui/controls/button'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'

interface CustomListEntriesProps {
  /**
   * Already loaded by the time this renders, hence the fixed isLoading={false} below.
   */
  entries: readonly CustomListEntryResponse[]
  isOwnList: boolean
  onRemove: (animeId: number) => void
}

export function CustomListEntries({ entries, isOwnList, onRemove }: CustomListEntriesProps) {
  // Changes only with the handler or the ownership. Leaving onRemove undefined is what hides the
  // button, so the card needs no flag of its own.
  const cardOf = useCallback(
    (entry: CustomListEntryResponse) => (
      <EntryCard entry={entry} onRemove={isOwnList ? onRemove : undefined} />
    ),
    [isOwnList, onRemove],
  )
  return (
    <AnimeListLayout
      items={entries}
      keyOf={idOf}
      renderItem={cardOf}
      mode="library"
      isLoading={false}
      emptyNode={
        <StatusPanel
          icon={Library}
          headingLevel="h2"
          role="status"
          title="В этом списке пока ничего нет"
          description={
            isOwnList
              ? 'Добавьте аниме из страницы тайтла.'
              : 'Владелец списка ещё ничего не добавил.'
          }
        />
      }
    />
  )
}

/**
 * Keys each entry by its title's id. It lives at module level so that the layout gets the same
 * function on every render.
 */
const idOf = ({ anilist_id: id }: CustomListEntryResponse) => id

interface EntryCardProps {
  entry: CustomListEntryResponse
  onRemove: CustomListEntriesProps['onRemove'] | undefined
}

/**
 * The memo pays off only while entry and onRemove keep their identity; a new arrow function from
 * the parent on each render would defeat it. The closure that binds the id is made inside, where
 * it doesn't affect the comparison.
 */
const EntryCard = memo(function EntryCard({ entry, onRemove }: EntryCardProps) {
  return (
    <AnimeCollectionCard
      entry={entry}
      ratingPosition="left"
      actionNode={onRemove && <RemoveButton onClick={() => onRemove(entry.anilist_id)} />}
    />
  )
})

function RemoveButton({ onClick }: { onClick: () => void }) {
  return (
    <Button
      variant="ghost"
      size="icon"
      className="on-media size-9 min-h-9 bg-[hsl(var(--scrim)/.78)]"
      title="Удалить из списка"
      aria-label="Удалить из списка"
      onClick={onClick}
    >
      <X className="icon" />
    </Button>
  )
}

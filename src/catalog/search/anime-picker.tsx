import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { AnimeSearchResults } from './anime-search-results'
import { ResultCountAnnouncement, SearchComboboxField, SearchPopover } from './search-combobox'
import { searchDisplayPolicy } from './search-display-policy'
import { useSearchCombobox } from './use-search-combobox'

interface AnimePickerProps {
  /** Not offered again. */
  selectedIds: ReadonlySet<number>
  onSelect: (anime: AnimeResponse) => void
  /** What the field, the finds and their list are called, and what is said when there are none. */
  labels: Readonly<Record<'field' | 'placeholder' | 'finds' | 'list' | 'nothing', string>>
}

/** A field that adds one title after the other to a selection. */
export function AnimePicker({ selectedIds, onSelect, labels }: AnimePickerProps) {
  const search = useSearchCombobox()
  const { store, comboboxProps, clearQuery, animeSearch } = search
  const offered = animeSearch.results
    .filter(({ id }) => !selectedIds.has(id))
    .slice(0, searchDisplayPolicy.dropdownLimit)
  return (
    <>
      <SearchComboboxField
        {...comboboxProps}
        store={store}
        isSearching={search.isLoading}
        aria-label={labels.field}
        placeholder={labels.placeholder}
      />
      <ResultCountAnnouncement titles={offered.length} />
      <SearchPopover
        store={store}
        label={labels.finds}
        className="max-h-[min(26rem,var(--popover-available-height))]"
      >
        <AnimeSearchResults
          search={search}
          results={offered}
          label={labels.list}
          emptyText={labels.nothing}
          onChoose={(anime) => {
            onSelect(anime)
            clearQuery()
          }}
        />
      </SearchPopover>
    </>
  )
}

/*
 * Searches for titles and hands the chosen one to the parent, which owns the selection. One
 * combobox store links the field, the popover and the result list, while the query and its results
 * come from the shared search hook. Choosing a title reports it and then empties the query.
 */
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { AnimeSearchResults } from './anime-search-results'
import { ResultCountAnnouncement, SearchComboboxField, SearchPopover } from './search-combobox'
import { searchDisplayPolicy } from './search-display-policy'
import { useSearchCombobox } from './use-search-combobox'

interface AnimePickerProps {
  /** Excluded from the results. */
  selectedIds: ReadonlySet<number>
  onSelect: (anime: AnimeResponse) => void
  /** Names of the field, the popover and its list, and the text for no results. */
  labels: Readonly<Record<'field' | 'placeholder' | 'popover' | 'list' | 'empty', string>>
}

/** A search field that adds titles to a selection. */
export function AnimePicker({ selectedIds, onSelect, labels }: AnimePickerProps) {
  const search = useSearchCombobox()
  const { store, comboboxProps, clearQuery, animeSearch } = search
  // Selected titles are removed before the cut, so they take up no places. With a limit of 5 and 7
  // matches, 2 of them selected, 5 rows remain; cutting first could leave 3.
  const results = animeSearch.results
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
      <ResultCountAnnouncement titles={results.length} />
      <SearchPopover
        store={store}
        label={labels.popover}
        className="max-h-[min(26rem,var(--popover-available-height))]"
      >
        <AnimeSearchResults
          search={search}
          results={results}
          label={labels.list}
          emptyText={labels.empty}
          onChoose={(anime) => {
            onSelect(anime)
            clearQuery()
          }}
        />
      </SearchPopover>
    </>
  )
}

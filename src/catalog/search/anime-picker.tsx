import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { FoundAnime } from './found-rows'
import {
  FoundCount,
  SearchComboboxField,
  SearchComboboxList,
  SearchNotice,
  SearchPopover,
  SearchRetryRow,
} from './search-combobox'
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
  const { store, comboboxProps, clearQuery, animeSearch, ...search } = useSearchCombobox()
  const candidates = animeSearch.results.filter(({ id }) => !selectedIds.has(id))
  const offered = candidates.slice(0, searchDisplayPolicy.dropdownLimit)
  return (
    <>
      <SearchComboboxField
        {...comboboxProps}
        store={store}
        isSearching={search.isLoading}
        aria-label={labels.field}
        placeholder={labels.placeholder}
      />
      <FoundCount titles={offered.length} />
      <SearchPopover
        store={store}
        label={labels.finds}
        className="max-h-[min(26rem,var(--popover-available-height))]"
      >
        {search.hasQuery && search.isLoading && <SearchNotice>Поиск…</SearchNotice>}
        {animeSearch.isError && (
          <SearchRetryRow
            message="Не удалось найти аниме."
            onRetry={() => void animeSearch.refetch()}
          />
        )}
        {!search.isLoading && !animeSearch.isError && candidates.length === 0 && (
          <SearchNotice>{labels.nothing}</SearchNotice>
        )}
        <SearchComboboxList store={store} aria-label={labels.list}>
          {offered.map((anime) => (
            <FoundAnime
              key={anime.id}
              anime={anime}
              onChoose={() => {
                onSelect(anime)
                clearQuery()
              }}
            />
          ))}
        </SearchComboboxList>
      </SearchPopover>
    </>
  )
}

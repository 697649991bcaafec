/*
 * Shows the rows of a title search together with its state. The parent passes the whole search for
 * loading, errors and retry, but gives the rows separately, since it may have filtered or
 * shortened them.
 */
import type { MouseEvent } from 'react'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { SearchComboboxList, SearchNotice, SearchRetryRow } from './search-combobox'
import { AnimeResultRow } from './search-result-rows'
import type { useSearchCombobox } from './use-search-combobox'

interface AnimeSearchResultsProps {
  search: ReturnType<typeof useSearchCombobox>
  /** The titles to choose from. */
  results: readonly AnimeResponse[]
  label: string
  emptyText: string
  onChoose: (anime: AnimeResponse, event: MouseEvent) => void
}

/** Search results to choose a title from, or the state of the search. */
export function AnimeSearchResults({
  search,
  results,
  label,
  emptyText,
  onChoose,
}: AnimeSearchResultsProps) {
  const { store, animeSearch, isLoading } = search
  const { isError, refetch } = animeSearch
  // Notices stand above the list and do not replace it, so rows passed in during loading or after
  // an error stay usable. The empty text waits until the search has neither.
  return (
    <>
      {isLoading && <SearchNotice>Поиск…</SearchNotice>}
      {isError && (
        <SearchRetryRow message="Не удалось найти аниме." onRetry={() => void refetch()} />
      )}
      {!isLoading && !isError && results.length === 0 && <SearchNotice>{emptyText}</SearchNotice>}
      <SearchComboboxList store={store} aria-label={label}>
        {results.map((anime) => (
          <AnimeResultRow
            key={anime.id}
            anime={anime}
            onChoose={(event) => onChoose(anime, event)}
          />
        ))}
      </SearchComboboxList>
    </>
  )
}

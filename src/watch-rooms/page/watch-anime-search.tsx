/*
 * Searches for the typed text and shows one of five outcomes: nothing for a blank text, a spinner,
 * an error, a "not found" line, or a shortened list of buttons. The order of the checks matters,
 * since an empty result means "not found" only once the search has settled without an error.
 */
import { LoaderCircle } from 'lucide-react'
import type { MouseEvent } from 'react'
import { useAnimeSearch } from '@/catalog/search/anime-search-api'
import { searchDisplayPolicy } from '@/catalog/search/search-display-policy'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { trimText } from '@/shared/contracts/tables/text'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { WatchAnimeRow } from './watch-anime-row'

interface WatchAnimeSearchProps {
  text: string
  /**
   * The click event is passed along so that the form can tell a key press from a mouse click.
   */
  onSelect: (anime: AnimeResponse, event: MouseEvent) => void
}

/** The search results below the field. */
export function WatchAnimeSearch({ text, onSelect }: WatchAnimeSearchProps) {
  const search = useAnimeSearch(text)
  const { results, isError, isLoading, isDebouncing } = search
  // Comes after the hook, which has to run on every render. A text of spaces counts as blank.
  if (trimText(text) === '') return null
  // The wait before a request counts as loading too, or "not found" could flash while the viewer
  // types.
  if (isLoading || isDebouncing) {
    return (
      <p role="status" className="grid min-h-13 place-content-center">
        <LoaderCircle className="icon spin" />
        <span className="sr-only">Поиск…</span>
      </p>
    )
  }
  if (isError) return <QueryErrorAlert query={search} text="Не удалось найти аниме." />
  if (results.length === 0) {
    return (
      <p role="status" className="text-muted-foreground">
        Ничего не найдено.
      </p>
    )
  }
  return (
    <ul aria-label="Найденные аниме">
      {results.slice(0, searchDisplayPolicy.compactSelectionLimit).map((anime) => (
        <li key={anime.id}>
          <button
            type="button"
            className="section-item w-full text-left"
            onClick={(event) => onSelect(anime, event)}
          >
            <WatchAnimeRow anime={anime} />
          </button>
        </li>
      ))}
    </ul>
  )
}

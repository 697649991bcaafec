import { type QueryKey, skipToken, useQuery } from '@tanstack/react-query'
import { useDebouncedValue } from '@/shared/ui/hooks/use-debounced-value'

interface DebouncedSearchOptions<Result> {
  text: string
  /** Has to contain the text. */
  queryKey: QueryKey
  /** Null while searching isn't allowed, for example for guests. */
  find: ((text: string, signal: AbortSignal) => Promise<Result[]>) | null
  enabled?: boolean
}

/**
 * Searches while the viewer types, with a debounce. Each text has its own cache entry, so results never appear under
 * another text.
 */
export function useDebouncedSearch<Result>(search: DebouncedSearchOptions<Result>) {
  const { text, queryKey, find, enabled = true } = search
  const debouncedText = useDebouncedValue(text)
  const isDebouncing = enabled && text !== debouncedText
  const query = useQuery({
    queryKey,
    queryFn: text !== '' && find ? ({ signal }) => find(text, signal) : skipToken,
    enabled: enabled && !isDebouncing,
  })
  const results = isDebouncing || query.isError ? [] : (query.data ?? [])
  return { ...query, isDebouncing, results }
}

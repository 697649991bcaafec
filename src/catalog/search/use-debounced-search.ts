import { type QueryKey, skipToken, useQuery } from '@tanstack/react-query'
import { useDebouncedValue } from '@/shared/ui/hooks/use-debounced-value'

interface TypedSearch<Found> {
  text: string
  /** Has to hold the text. */
  queryKey: QueryKey
  /** Null while searching isn't allowed, for a guest for instance. */
  find: ((text: string, signal: AbortSignal) => Promise<Found[]>) | null
  enabled?: boolean
}

/**
 * Searches for a text that is being typed, once the typing has rested. Every text is a query of its own,
 * so what was found for one is never shown under another.
 */
export function useDebouncedSearch<Found>(search: TypedSearch<Found>) {
  const { text, queryKey, find, enabled = true } = search
  const settled = useDebouncedValue(text)
  const isDebouncing = enabled && text !== settled
  const query = useQuery({
    queryKey,
    queryFn: text !== '' && find ? ({ signal }) => find(text, signal) : skipToken,
    enabled: enabled && !isDebouncing,
  })
  const results = isDebouncing || query.isError ? [] : (query.data ?? [])
  return { ...query, isDebouncing, results }
}

import { skipToken, useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { checkFrameFile, computeFrameDescriptor, FrameSearchError } from './frame-file'
import { searchFrame } from './frame-search-api'

const problemText = (error: unknown, otherwise: string) =>
  error instanceof FrameSearchError ? error.message : otherwise

/**
 * One image and one search at a time. A new image cancels the search, and back navigation restores both the image and
 * the result.
 */
export function useFrameSearch(userId: string) {
  /** Identifies the search in the cache. Null before the first. */
  const [searchId, setSearchId] = useHistoryState<number | null>('search', null)
  const [chosen, setChosen] = useState<File | null>(null)
  const [refusal, setRefusal] = useState<string | null>(null)
  const search = useQuery({
    queryKey: ['frame-search', userId, searchId],
    queryFn:
      chosen && searchId !== null
        ? async ({ signal }) => {
            const vector = await computeFrameDescriptor(chosen, signal)
            const match = await searchFrame({ user_id: userId, vector }, signal)
            return { file: chosen, match }
          }
        : skipToken,
    staleTime: 'static',
    // Never repeats a search by itself, not even when the server has sent a retry time.
    refetchInterval: false,
  })
  const file = chosen ?? search.data?.file

  function take(next: File | null, problem: string | null = null): void {
    setSearchId(null)
    setChosen(next)
    setRefusal(problem)
  }
  return {
    fileName: file?.name,
    previewUrl: useObjectUrl(file),
    /** Null if there is none, undefined until the search is over. */
    match: search.data?.match,
    isPending: search.isFetching,
    /** The error text to show. */
    error:
      refusal ?? (chosen && search.error && problemText(search.error, describeError(search.error))),
    selectFile(next: File) {
      try {
        checkFrameFile(next)
        take(next)
      } catch (error) {
        take(null, problemText(error, 'Не удалось открыть изображение.'))
      }
    },
    rejectFile: () => take(null, new FrameSearchError('decode').message),
    search: () => setSearchId(Math.random()),
    cancel: () => setSearchId(null),
    reset: () => take(null),
  }
}

function useObjectUrl(file: File | undefined): string | undefined {
  const [url, setUrl] = useState<string>()
  useEffect(() => {
    if (!file) return
    const own = URL.createObjectURL(file)
    setUrl(own)
    return () => {
      URL.revokeObjectURL(own)
      setUrl(undefined)
    }
  }, [file])
  return url
}

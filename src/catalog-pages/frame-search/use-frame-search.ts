import { skipToken, useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { checkFrameFile, computeFrameDescriptor, FrameSearchError } from './frame-file'
import { searchFrame } from './frame-search-api'

const errorTextOf = (error: unknown, fallback: string) =>
  error instanceof FrameSearchError ? error.message : fallback

/**
 * One image and one search at a time. A new image cancels the search, and back navigation restores both the image and
 * the result.
 */
export function useFrameSearch(userId: string) {
  /** Identifies the search in the cache. Null before the first. */
  const [searchId, setSearchId] = useHistoryState<number | null>('search', null)
  const [chosen, setChosen] = useState<File | null>(null)
  const [fileError, setFileError] = useState<string | null>(null)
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

  function setImage(next: File | null, errorText: string | null = null): void {
    setSearchId(null)
    setChosen(next)
    setFileError(errorText)
  }
  return {
    fileName: file?.name,
    previewUrl: useObjectUrl(file),
    /** Null if there is none, undefined until the search is over. */
    match: search.data?.match,
    isPending: search.isFetching,
    error:
      fileError ??
      (chosen && search.error && errorTextOf(search.error, describeError(search.error))),
    selectFile(next: File) {
      try {
        checkFrameFile(next)
        setImage(next)
      } catch (error) {
        setImage(null, errorTextOf(error, 'Не удалось открыть изображение.'))
      }
    },
    rejectFile: () => setImage(null, new FrameSearchError('decode').message),
    search: () => setSearchId(Math.random()),
    cancel: () => setSearchId(null),
    reset: () => setImage(null),
  }
}

function useObjectUrl(file: File | undefined): string | undefined {
  const [url, setUrl] = useState<string>()
  useEffect(() => {
    if (!file) return
    const objectUrl = URL.createObjectURL(file)
    setUrl(objectUrl)
    return () => {
      URL.revokeObjectURL(objectUrl)
      setUrl(undefined)
    }
  }, [file])
  return url
}

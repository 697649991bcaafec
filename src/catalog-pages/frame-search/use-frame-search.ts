import { skipToken, useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { checkFrameFile, computeFrameDescriptor, FrameSearchError } from './frame-file'
import { searchFrame } from './frame-search-api'

const problemText = (error: unknown, otherwise: string) =>
  error instanceof FrameSearchError ? error.message : otherwise

/**
 * One picture and one search at a time. Another picture ends the search for the last one, and the way back finds both
 * the picture and the scene.
 */
export function useFrameSearch(userId: string) {
  /** Tells the search from others. Null while none has been begun for the picture. */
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
    // Only a press searches again, also when the server has said when it can answer.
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
    /** The found scene, null when there is none; undefined before a search has come to its end. */
    match: search.data?.match,
    isPending: search.isFetching,
    /** Why there is no result, in words for the viewer. */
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

/** The address under which the page shows a file. */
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

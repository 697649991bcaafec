import { useEffect, useRef, useState } from 'react'
import { describeError } from '@/shared/api/error-texts'
import type { FrameSearchMatchResponse } from '@/shared/contracts/frame-search.contract'
import { checkFrameFile, computeFrameDescriptor, FrameSearchError } from './frame-file'
import { searchFrame } from './frame-search-api'

interface FrameSelection {
  file: File
  /** Under this address the page shows the file. */
  previewUrl: string
}

interface Search {
  isPending: boolean
  /** Why there is no result, in words for the viewer. */
  error: string | null
  /** The found scene, null when there is none; absent before a search has come to its end. */
  match?: FrameSearchMatchResponse | null
}

const idle: Search = { isPending: false, error: null }

const problemText = (error: unknown, otherwise: string) =>
  error instanceof FrameSearchError ? error.message : otherwise

/** One picture and one search at a time. Another picture ends the search for the last one. */
export function useFrameSearch(userId: string) {
  const [selection, setSelection] = useState<FrameSelection | null>(null)
  const [search, setSearch] = useState(idle)
  const running = useRef<AbortController>(null)
  useEffect(() => () => running.current?.abort(), [])
  const previewUrl = selection?.previewUrl
  useEffect(
    () => () => {
      if (previewUrl) URL.revokeObjectURL(previewUrl)
    },
    [previewUrl],
  )

  function cancel(): void {
    running.current?.abort()
    running.current = null
    setSearch(idle)
  }
  function reset(): void {
    cancel()
    setSelection(null)
  }
  function selectFile(file: File): void {
    reset()
    try {
      checkFrameFile(file)
      setSelection({ file, previewUrl: URL.createObjectURL(file) })
    } catch (error) {
      setSearch({ ...idle, error: problemText(error, 'Не удалось открыть изображение.') })
    }
  }
  function rejectFile(): void {
    reset()
    setSearch({ ...idle, error: new FrameSearchError('decode').message })
  }
  async function start(): Promise<void> {
    if (!selection) return
    const own = new AbortController()
    running.current = own
    setSearch({ ...idle, isPending: true })
    const end = (outcome: Partial<Search>) => {
      if (running.current !== own) return
      running.current = null
      setSearch({ ...idle, ...outcome })
    }
    try {
      const vector = await computeFrameDescriptor(selection.file, own.signal)
      end({ match: await searchFrame({ user_id: userId, vector }, own.signal) })
    } catch (error) {
      end({ error: problemText(error, describeError(error)) })
    }
  }
  return { selection, ...search, selectFile, rejectFile, search: () => void start(), cancel, reset }
}

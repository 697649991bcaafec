import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import { toastError } from '@/shared/api/report-error'

interface Slot {
  scope: string
  running: AbortController | null
}

/**
 * The commands of one component: one at a time, each bound to the scope it was started for
 * (say, a viewer and a record). When the scope changes, the command is aborted and its result dropped.
 * Without a scope nothing runs.
 */
export function useScopedOperation(scope: string | null) {
  const current = useRef<Slot>(null)
  const [pending, setPending] = useState(false)

  useLayoutEffect(() => {
    setPending(false)
    if (scope === null) return
    const slot: Slot = { scope, running: null }
    current.current = slot
    return () => {
      slot.running?.abort()
      if (current.current === slot) current.current = null
    }
  }, [scope])

  /** Resolves to whether the result was handed to `onSuccess`. A failure is shown as a toast. */
  const run = useCallback(
    async <Result>(
      operation: (signal: AbortSignal) => Promise<Result>,
      onSuccess?: (result: Result) => void,
      onSettled?: () => void,
    ): Promise<boolean> => {
      const slot = current.current
      if (slot === null || slot.scope !== scope || slot.running) return false
      const running = new AbortController()
      slot.running = running
      setPending(true)
      const superseded = () => current.current !== slot || running.signal.aborted
      try {
        const result = await operation(running.signal)
        if (superseded()) return false
        onSuccess?.(result)
        return true
      } catch (error) {
        if (!superseded()) toastError(error)
        return false
      } finally {
        if (current.current === slot) {
          slot.running = null
          setPending(false)
          onSettled?.()
        }
      }
    },
    [scope],
  )
  return { run, pending }
}

import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import { isAbortError } from '@/shared/api/errors'
import { toastError } from '@/shared/api/report-error'
import { viewerSignal } from '@/shared/session/viewer-signal'

interface Slot {
  scope: string
  isBusy: boolean
  visit: AbortController
}

/**
 * The commands of one component: one at a time, each bound to the scope it was started for (say, a viewer and
 * a record). A command that has been sent goes through, also when the viewer leaves the page or the scope
 * changes; its result is then dropped. Without a scope nothing runs.
 *
 * `showFailure` tells of a failure while the component is there. Afterwards it is always a toast.
 */
export function useScopedOperation(
  scope: string | null,
  showFailure: (error: unknown) => void = toastError,
) {
  const current = useRef<Slot>(null)
  const [pending, setPending] = useState(false)

  useLayoutEffect(() => {
    setPending(false)
    if (scope === null) return
    const slot: Slot = { scope, isBusy: false, visit: new AbortController() }
    current.current = slot
    return () => {
      slot.visit.abort()
      if (current.current === slot) current.current = null
    }
  }, [scope])

  /**
   * Resolves to whether the result was handed to `onSuccess`. The operation's signal fires when the viewer
   * signs out or changes. What is pointless without its page, such as leading on to another one, also looks
   * at the second signal, `visit`.
   */
  const run = useCallback(
    async <Result>(
      operation: (signal: AbortSignal, visit: AbortSignal) => Promise<Result>,
      onSuccess?: (result: Result) => void,
      onSettled?: () => void,
    ): Promise<boolean> => {
      const slot = current.current
      if (slot === null || slot.scope !== scope || slot.isBusy) return false
      slot.isBusy = true
      setPending(true)
      const signal = viewerSignal()
      const visit = slot.visit.signal
      try {
        const result = await operation(signal, visit)
        if (signal.aborted || visit.aborted) return false
        onSuccess?.(result)
        return true
      } catch (error) {
        if (signal.aborted || isAbortError(error)) return false
        const show = visit.aborted ? toastError : showFailure
        show(error)
        return false
      } finally {
        if (!visit.aborted) {
          slot.isBusy = false
          setPending(false)
          if (!signal.aborted) onSettled?.()
        }
      }
    },
    [scope, showFailure],
  )
  return { run, pending }
}

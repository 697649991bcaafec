import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import { isAbortError } from '@/shared/api/errors/api-errors'
import { toastError } from '@/shared/api/errors/toast-error'
import { sessionSignal } from '@/shared/session/session-signal'

interface Slot {
  scope: string
  isBusy: boolean
  mounted: AbortController
}

interface OperationOptions {
  /**
   * Refetches what the operation may have changed, even after an error: the server may have carried it out all the
   * same. The operation stays pending until then.
   */
  refresh?: ((client: QueryClient, hasSucceeded: boolean) => Promise<unknown>) | undefined
  /** The caller renders `error`. Otherwise, and once the component has unmounted, errors are shown as toasts. */
  showsError?: boolean
}

interface OperationState {
  pending: boolean
  /** The error of the last operation, or null. */
  error: unknown
}

const idle: OperationState = { pending: false, error: null }

/**
 * Runs the mutations of a component one at a time, each for the current scope (a viewer and a record, for example).
 * An operation isn't aborted when the component unmounts or the scope changes, but its result is then ignored.
 * Without a scope nothing runs; a component with only one scope can use any string.
 */
export function useScopedOperation(scope: string | null, options: OperationOptions = {}) {
  const { refresh, showsError = false } = options
  const queryClient = useQueryClient()
  const current = useRef<Slot>(null)
  const [state, setState] = useState(idle)

  useLayoutEffect(() => {
    setState(idle)
    if (scope === null) return
    const slot: Slot = { scope, isBusy: false, mounted: new AbortController() }
    current.current = slot
    return () => {
      slot.mounted.abort()
      if (current.current === slot) current.current = null
    }
  }, [scope])

  /**
   * Resolves to whether `onSuccess` has run. The first signal is aborted when the viewer signs out or changes, the
   * second one also on unmount: check it before a navigation, for example.
   *
   * Keeps its identity as long as `refresh` does, for the memoized rows of long lists.
   */
  const run = useCallback(
    async <Result>(
      operation: (signal: AbortSignal, mounted: AbortSignal) => Promise<Result>,
      onSuccess?: (result: Result) => void,
    ): Promise<boolean> => {
      const slot = current.current
      if (slot === null || slot.scope !== scope || slot.isBusy) return false
      slot.isBusy = true
      setState({ pending: true, error: null })
      const signal = sessionSignal()
      const mounted = slot.mounted.signal
      let failure: unknown = null
      const attempt = async <Value>(step: () => Value | Promise<Value>) => {
        try {
          return { value: await step() }
        } catch (error) {
          if (signal.aborted || isAbortError(error)) return null
          if (showsError && !mounted.aborted) failure = error
          else void toastError(error)
          return null
        }
      }
      const done = await attempt(() => operation(signal, mounted))
      await attempt(() => refresh?.(queryClient, done !== null))
      const isCurrent = done !== null && !signal.aborted && !mounted.aborted
      const accepted = isCurrent && (await attempt(() => onSuccess?.(done.value)))
      if (!mounted.aborted) {
        slot.isBusy = false
        setState({ pending: false, error: failure })
      }
      return Boolean(accepted)
    },
    [scope, refresh, showsError, queryClient],
  )
  const clearError = () => setState((last) => ({ ...last, error: null }))
  return { ...state, run, clearError }
}

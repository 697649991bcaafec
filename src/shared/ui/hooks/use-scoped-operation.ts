import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import { isAbortError } from '@/shared/api/errors/api-errors'
import { toastError } from '@/shared/api/errors/toast-error'
import { sessionSignal } from '@/shared/session/session-signal'

interface Slot {
  scope: string
  isBusy: boolean
  visit: AbortController
}

interface OperationOptions {
  /**
   * Reads again what a command may have changed, also when it has failed: it may have been carried out all the same.
   * Only then does the command end, and is its result handed over.
   */
  refresh?: ((client: QueryClient, hasSucceeded: boolean) => Promise<unknown>) | undefined
  /** The caller shows `error` beside what caused it. Else, and once the viewer has left, a failure is a toast. */
  showsError?: boolean
}

interface OperationState {
  pending: boolean
  /** Why the last command failed; null when it didn't. */
  error: unknown
}

const idle: OperationState = { pending: false, error: null }

/**
 * The commands of one component: one at a time, each bound to the scope it was started for (say, a viewer and
 * a record). A command that has been sent goes through, also when the viewer leaves the page or the scope
 * changes; its result is then dropped. Without a scope nothing runs; a component that has but one gives it any name.
 */
export function useScopedOperation(scope: string | null, options: OperationOptions = {}) {
  const { refresh, showsError = false } = options
  const queryClient = useQueryClient()
  const current = useRef<Slot>(null)
  const [state, setState] = useState(idle)

  useLayoutEffect(() => {
    setState(idle)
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
   *
   * It stays the same between renders as long as `refresh` does: long lists hand it to rows that rarely change.
   */
  const run = useCallback(
    async <Result>(
      operation: (signal: AbortSignal, visit: AbortSignal) => Promise<Result>,
      onSuccess?: (result: Result) => void,
    ): Promise<boolean> => {
      const slot = current.current
      if (slot === null || slot.scope !== scope || slot.isBusy) return false
      slot.isBusy = true
      setState({ pending: true, error: null })
      const signal = sessionSignal()
      const visit = slot.visit.signal
      let failure: unknown = null
      const attempt = async <Value>(step: () => Value | Promise<Value>) => {
        try {
          return { value: await step() }
        } catch (error) {
          if (signal.aborted || isAbortError(error)) return null
          if (showsError && !visit.aborted) failure = error
          else void toastError(error)
          return null
        }
      }
      const done = await attempt(() => operation(signal, visit))
      await attempt(() => refresh?.(queryClient, done !== null))
      const isWanted = done !== null && !signal.aborted && !visit.aborted
      const accepted = isWanted && (await attempt(() => onSuccess?.(done.value)))
      if (!visit.aborted) {
        slot.isBusy = false
        setState({ pending: false, error: failure })
      }
      return Boolean(accepted)
    },
    [scope, refresh, showsError, queryClient],
  )
  const forgetError = () => setState((last) => ({ ...last, error: null }))
  return { ...state, run, forgetError }
}

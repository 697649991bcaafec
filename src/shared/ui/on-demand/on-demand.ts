import { useEffect, useEffectEvent, useReducer } from 'react'
import { toast } from '../toast'

/**
 * Code that the first picture does without: menus, dialogs, toasts. It loads while the page rests,
 * or at once for somebody who is quicker.
 */
interface OnDemand<Module> {
  /** The module, once it is here. */
  current: () => Module | undefined
  load: () => Promise<void>
  loadWhenIdle: () => void
}

export function onDemand<Module>(importModule: () => Promise<Module>): OnDemand<Module> {
  let module: Module | undefined
  let loading: Promise<void> | undefined
  let planned = false

  const load = () => {
    loading ??= importModule().then(
      (loaded) => {
        module = loaded
      },
      (error: unknown) => {
        loading = undefined
        throw error
      },
    )
    return loading
  }
  const loadWhenIdle = () => {
    if (planned) return
    planned = true
    // Whoever needs the module later asks again, and is told of a failure then.
    whenIdle(() => load().catch(() => undefined))
  }
  return { current: () => module, load, loadWhenIdle }
}

export function whenIdle(act: () => void): void {
  if ('requestIdleCallback' in window) window.requestIdleCallback(act, { timeout: 2000 })
  else setTimeout(act, 200)
}

/** Gives the module as soon as it is here. `giveUp` is called when it is needed and can't be loaded. */
export function useOnDemand<Module>(
  code: OnDemand<Module>,
  needed: boolean,
  giveUp?: () => void,
): Module | undefined {
  const [, drawAgain] = useReducer((count: number) => count + 1, 0)
  const fail = useEffectEvent(() => {
    const message = 'Не удалось открыть. Проверьте соединение и попробуйте ещё раз.'
    // Every card of a page may need the same code: one toast is enough.
    toast.error(message, { id: 'not-loaded' })
    giveUp?.()
  })
  useEffect(() => {
    if (code.current()) return
    if (!needed) {
      code.loadWhenIdle()
      return
    }
    let left = false
    code.load().then(
      () => {
        if (!left) drawAgain()
      },
      () => {
        if (!left) fail()
      },
    )
    return () => {
      left = true
    }
  }, [code, needed])
  return code.current()
}

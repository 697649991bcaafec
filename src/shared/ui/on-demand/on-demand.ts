import { type ReactNode, useEffect, useEffectEvent, useReducer, useState } from 'react'
import { onReconnect, onReconnectOrReturn } from '../../api/http/on-reconnect'
import { toast } from '../toasts/toast'
import { loadScript, MissingScript, needsReload, reloadForMissingScript } from './load-script'

const idleTimeoutMs = 2000
/** For Safari, which has no `requestIdleCallback`. */
const idleFallbackMs = 200

/** Many components of a page may need the same chunk: they share one toast. */
const toastId = 'not-loaded'

/**
 * A lazily loaded module: a page, a part of one, the panel of a menu or dialog. Unlike with React's `lazy`, loading
 * can be retried after an error, and a loaded module renders synchronously.
 */
export interface OnDemand<Module> {
  /** Undefined until the module has loaded. */
  current: () => Module | undefined
  load: () => Promise<Module>
  loadWhenIdle: () => void
}

export function onDemand<Module>(importModule: () => Promise<Module>): OnDemand<Module> {
  let module: Module | undefined
  let loading: Promise<Module> | undefined
  let isScheduled = false
  let hasFailed = false

  const load = () => {
    loading ??= loadScript(importModule).then(
      (loaded) => {
        module = loaded
        if (hasFailed) toast.dismiss(toastId)
        return loaded
      },
      (error: unknown) => {
        loading = undefined
        hasFailed = true
        throw error
      },
    )
    return loading
  }
  const loadWhenIdle = () => {
    if (isScheduled) return
    isScheduled = true
    // Only a prefetch: whoever needs the module calls `load` again, and handles the error then.
    whenIdle(() => load().catch(() => undefined))
  }
  return { current: () => module, load, loadWhenIdle }
}

export function whenIdle(callback: () => void): void {
  if ('requestIdleCallback' in window)
    window.requestIdleCallback(callback, { timeout: idleTimeoutMs })
  else setTimeout(callback, idleFallbackMs)
}

/** Delays an import until the page is idle. */
export function importWhenIdle<Module>(importModule: () => Promise<Module>): () => Promise<Module> {
  return async () => {
    await new Promise<void>(whenIdle)
    return importModule()
  }
}

/**
 * Returns the module once it has loaded. After an error it calls `onFailure`, and retries when the network or the
 * viewer is back.
 */
export function useLoaded<Module>(
  code: OnDemand<Module>,
  needed: boolean,
  onFailure?: (error: unknown) => void,
): Module | undefined {
  const [attempt, rerender] = useReducer((count: number) => count + 1, 0)
  const handleFailure = useEffectEvent((error: unknown) => onFailure?.(error))
  // Read once per render: the module may arrive between the render and its effect, which then has to rerender.
  const module = code.current()
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads again
  useEffect(() => {
    if (!needed || module) return
    let isCancelled = false
    let stopWaiting = () => {}
    code.load().then(
      () => isCancelled || rerender(),
      (error: unknown) => {
        if (isCancelled) return
        stopWaiting = onReconnectOrReturn(rerender)
        handleFailure(error)
      },
    )
    return () => {
      isCancelled = true
      stopWaiting()
    }
  }, [code, needed, module, attempt])
  return module
}

/** Explains why something couldn't be opened, and offers a page reload where that helps. */
export function toastNotLoaded(error: unknown): void {
  const id = toastId
  if (!(error instanceof MissingScript) || error.reason === 'offline') {
    toast.error('Не удалось открыть. Проверьте соединение и попробуйте ещё раз.', { id })
    return
  }
  // Not reloaded automatically: the viewer may be in the middle of something.
  const action = { label: 'Обновить страницу', onClick: () => location.reload() }
  const options = { id, action, duration: Number.POSITIVE_INFINITY }
  if (error.reason === 'replaced') {
    toast.error('Vantik обновился. Чтобы продолжить, обновите страницу.', options)
    return
  }
  toast.error('Связь ненадолго пропала. Попробуйте ещё раз или обновите страницу.', options)
  const stopWaiting = onReconnect(() => {
    stopWaiting()
    toast.dismiss(id)
  })
}

/**
 * For overlays: prefetches the module when the page is idle, and loads it at once when it is needed earlier. Returns
 * it from the first opening on, also after closing, for the closing animation. `onFailure` should close the overlay
 * again.
 */
export function useOnDemand<Module>(
  code: OnDemand<Module>,
  needed: boolean,
  onFailure?: (error: unknown) => void,
): Module | undefined {
  useEffect(() => {
    if (!needed) code.loadWhenIdle()
  }, [code, needed])
  const loaded = useLoaded(code, needed, (error) => {
    toastNotLoaded(error)
    onFailure?.(error)
  })
  const [wasNeeded, setWasNeeded] = useState(needed)
  if (needed && !wasNeeded) setWasNeeded(true)
  return wasNeeded ? loaded : undefined
}

interface LoadedPart<Module> {
  loaded: Module | undefined
  /** Set while the module can't be loaded. */
  failure: { error: unknown } | undefined
  /** Loads the module again, or reloads the page where only that helps. */
  tryAgain: () => void
}

/**
 * For an essential part of a page: if a release has replaced its chunk, the page reloads automatically.
 * `beforeReload` can save unsent texts. The caller renders other errors; the part recovers when the network is back.
 */
export function useLazyPart<Module>(
  code: OnDemand<Module>,
  needed: boolean,
  beforeReload?: () => void,
): LoadedPart<Module> {
  const [failure, setFailure] = useState<{ error: unknown }>()
  const loaded = useLoaded(code, needed && !failure, (error) => {
    if (!reloadForMissingScript(error, beforeReload)) setFailure({ error })
  })
  useEffect(
    () => (failure ? onReconnectOrReturn(() => setFailure(undefined)) : undefined),
    [failure],
  )
  const tryAgain = () => {
    if (!needsReload(failure?.error)) return setFailure(undefined)
    beforeReload?.()
    location.reload()
  }
  return { loaded, failure, tryAgain }
}

interface LazyPartProps<Module> {
  code: OnDemand<Module>
  /** Shown until the module has loaded. */
  fallback?: ReactNode
  children: (module: Module) => ReactNode
}

/**
 * A lazily loaded page or part of one. A module that has already loaded renders synchronously, so that
 * server-rendered pages hydrate without a fallback. Errors go to the nearest error boundary.
 */
export function LazyPart<Module>({ code, fallback, children }: LazyPartProps<Module>): ReactNode {
  const { loaded, failure } = useLazyPart(code, true)
  if (failure) throw failure.error
  return loaded ? children(loaded) : fallback
}

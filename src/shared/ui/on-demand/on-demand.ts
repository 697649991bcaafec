import { type ReactNode, useEffect, useEffectEvent, useReducer, useState } from 'react'
import { onReconnect, onReconnectOrReturn } from '../../api/http/on-reconnect'
import { toast } from '../toasts/toast'
import { loadScript, MissingScript, needsReload, reloadForMissingScript } from './load-script'

/** A page that never rests gets its code after so long all the same. */
const longestWaitMs = 2000
/** For browsers that don't tell when a page rests. */
const guessedRestMs = 200

/** Every card of a page may need the same code: one toast is enough. */
const notLoadedId = 'not-loaded'

/**
 * Code that comes later than the first picture: pages, parts of a page, menus and dialogs. What failed to load once
 * can be had later.
 */
export interface OnDemand<Module> {
  /** The module, once it is here. */
  current: () => Module | undefined
  load: () => Promise<Module>
  loadWhenIdle: () => void
}

export function onDemand<Module>(importModule: () => Promise<Module>): OnDemand<Module> {
  let module: Module | undefined
  let loading: Promise<Module> | undefined
  let planned = false
  let hasFailed = false

  const load = () => {
    loading ??= loadScript(importModule).then(
      (loaded) => {
        module = loaded
        if (hasFailed) toast.dismiss(notLoadedId)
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
    if (planned) return
    planned = true
    // Those who need the module later ask again, and are told of a failure then.
    whenIdle(() => load().catch(() => undefined))
  }
  return { current: () => module, load, loadWhenIdle }
}

export function whenIdle(act: () => void): void {
  if ('requestIdleCallback' in window) window.requestIdleCallback(act, { timeout: longestWaitMs })
  else setTimeout(act, guessedRestMs)
}

/** For a part that lets the page come to rest before it loads. */
export function importWhenIdle<Module>(importModule: () => Promise<Module>): () => Promise<Module> {
  return async () => {
    await new Promise<void>(whenIdle)
    return importModule()
  }
}

/**
 * Gives the module as soon as it is here. When it can't be loaded `onFailure` is told, and it is tried again once the
 * viewer or the network is back.
 */
export function useLoaded<Module>(
  code: OnDemand<Module>,
  needed: boolean,
  onFailure?: (error: unknown) => void,
): Module | undefined {
  const [attempt, drawAgain] = useReducer((count: number) => count + 1, 0)
  const fail = useEffectEvent((error: unknown) => onFailure?.(error))
  // Read once for the picture and for its effect: a module that arrives between the two has yet to be drawn.
  const module = code.current()
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks anew
  useEffect(() => {
    if (!needed || module) return
    let isLeft = false
    let stopWaiting = () => {}
    code.load().then(
      () => isLeft || drawAgain(),
      (error: unknown) => {
        if (isLeft) return
        stopWaiting = onReconnectOrReturn(drawAgain)
        fail(error)
      },
    )
    return () => {
      isLeft = true
      stopWaiting()
    }
  }, [code, needed, module, attempt])
  return module
}

/** Tells the viewer that what they wait for can't be loaded, and what helps. */
export function toastNotLoaded(error: unknown): void {
  const id = notLoadedId
  if (!(error instanceof MissingScript) || error.reason === 'offline') {
    toast.error('Не удалось открыть. Проверьте соединение и попробуйте ещё раз.', { id })
    return
  }
  // The viewer is in the middle of something, and says when the page may go.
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
 * For what opens on a page: its code loads while the page rests, or at once for somebody who is quicker. It is given
 * from the first opening on: most is never opened, and what was stays, so that it can fade out. `giveUp` is called when
 * it is needed and can't be loaded.
 */
export function useOnDemand<Module>(
  code: OnDemand<Module>,
  needed: boolean,
  giveUp?: (error: unknown) => void,
): Module | undefined {
  useEffect(() => {
    if (!needed) code.loadWhenIdle()
  }, [code, needed])
  const loaded = useLoaded(code, needed, (error) => {
    toastNotLoaded(error)
    giveUp?.(error)
  })
  const [wasNeeded, setWasNeeded] = useState(needed)
  if (needed && !wasNeeded) setWasNeeded(true)
  return wasNeeded ? loaded : undefined
}

interface LoadedPart<Module> {
  loaded: Module | undefined
  /** Set while the code can't be had. */
  failure: { error: unknown } | undefined
  /** Loads the code again, or the document where that is in vain. */
  tryAgain: () => void
}

/**
 * For a part that its page can't do without: a release that has replaced its code is followed at once. `keep` puts into
 * safety what has been written there. The caller shows a failure; with the network back the part comes by itself.
 */
export function useLazyPart<Module>(
  code: OnDemand<Module>,
  needed: boolean,
  keep?: () => void,
): LoadedPart<Module> {
  const [failure, setFailure] = useState<{ error: unknown }>()
  const loaded = useLoaded(code, needed && !failure, (error) => {
    if (!reloadForMissingScript(error, keep)) setFailure({ error })
  })
  useEffect(
    () => (failure ? onReconnectOrReturn(() => setFailure(undefined)) : undefined),
    [failure],
  )
  const tryAgain = () => {
    if (!needsReload(failure?.error)) return setFailure(undefined)
    keep?.()
    location.reload()
  }
  return { loaded, failure, tryAgain }
}

interface PartProps<Module> {
  code: OnDemand<Module>
  /** Stands there until the code has come. */
  place?: ReactNode
  children: (module: Module) => ReactNode
}

/**
 * A page, or a part of one, whose code comes later. Code that is here already is drawn at once: a page that the server
 * has drawn is taken over as it stands. A failure is for the nearest boundary to show.
 */
export function LazyPart<Module>({ code, place, children }: PartProps<Module>): ReactNode {
  const { loaded, failure } = useLazyPart(code, true)
  if (failure) throw failure.error
  return loaded ? children(loaded) : place
}

/** After this the site counts as unreachable. */
const responseTimeoutMs = 5000

/** If a chunk is missing again this soon after a reload, another reload won't help. */
const reloadIntervalMs = 60_000

/** A chunk could not be loaded. */
export class MissingScript extends Error {
  override readonly name = 'MissingScript'
  /**
   * `offline`: the site can't be reached. `replaced`: a release has replaced the chunks. `lost`: it failed twice
   * though the site responds. Firefox then never requests it again until the page is reloaded.
   */
  readonly reason: 'offline' | 'replaced' | 'lost'

  constructor(reason: MissingScript['reason'], cause: unknown) {
    super(cause instanceof Error ? cause.message : String(cause), { cause })
    this.reason = reason
  }
}

/** Every dynamic import goes through this function. It retries once, and finds out why a chunk can't be loaded. */
export async function loadScript<Module>(importModule: () => Promise<Module>): Promise<Module> {
  try {
    return await importModule()
  } catch (error) {
    // From a nested import.
    if (error instanceof MissingScript) throw error
    const reason = await findReason()
    if (reason) throw new MissingScript(reason, error)
    // A transient failure.
    await fetchPreloads()
    try {
      return await importModule()
    } catch (retryError) {
      // The chunk has loaded, but throws.
      if (retryError === error) throw error
      throw new MissingScript((await findReason()) ?? 'lost', retryError)
    }
  }
}

/** While a page loads, Safari reuses the failed response of a preload for the import, unless it is fetched again. */
async function fetchPreloads(): Promise<void> {
  const links = document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]')
  const signal = AbortSignal.timeout(responseTimeoutMs)
  await Promise.allSettled(Array.from(links, ({ href }) => fetch(href, { signal })))
}

/** Requests the entry script: its file name contains a hash, so a release replaces it. */
async function findReason(): Promise<MissingScript['reason'] | null> {
  try {
    const entry = document.querySelector<HTMLScriptElement>('script[type=module][src]')
    const { status, headers } = await fetch(entry?.src ?? '/', {
      method: 'HEAD',
      cache: 'no-store',
      signal: AbortSignal.timeout(responseTimeoutMs),
    })
    if (status >= 500) return 'offline'
    // Some servers respond with `index.html` instead of a 404.
    return headers.get('Content-Type')?.includes('javascript') ? null : 'replaced'
  } catch {
    return 'offline'
  }
}

/** Whether a page reload can help. */
export function needsReload(failure: unknown): boolean {
  return failure instanceof MissingScript && failure.reason !== 'offline'
}

/** For essential chunks: reloads the page if a release has replaced them. */
export function loadNeeded<Module>(importModule: () => Promise<Module>): Promise<Module> {
  return followRelease(loadScript(importModule))
}

/** The same for a promise that loads such chunks. */
export async function followRelease<Result>(needed: Promise<Result>): Promise<Result> {
  try {
    return await needed
  } catch (error) {
    // The page is reloading: stay pending until then.
    if (reloadForMissingScript(error)) return new Promise(() => {})
    throw error
  }
}

let isReloading = false

/**
 * Reloads the page if that can bring back a missing chunk, for example after a release. `beforeReload` can save
 * unsent texts.
 *
 * Returns false if it can't, and the caller has to show the error: the site is unreachable, or the page has just been
 * reloaded for the same reason.
 */
export function reloadForMissingScript(failure: unknown, beforeReload?: () => void): boolean {
  if (!needsReload(failure)) return false
  if (isReloading) return true
  if (history.state?.startedOver && performance.now() < reloadIntervalMs) return false
  beforeReload?.()
  history.replaceState({ ...history.state, startedOver: true }, '')
  isReloading = true
  location.reload()
  return true
}

/** A site that stays silent for longer can't be reached. */
const answerTimeoutMs = 5000

/** A document that was begun anew for a script, and lacks one so soon, won't get it from another one either. */
const soonMs = 60_000

/** A script that the page needs and can't have now. */
export class MissingScript extends Error {
  override readonly name = 'MissingScript'
  /**
   * `offline`: the site can't be reached. `replaced`: it has other scripts since its last release. `lost`: twice in
   * vain, though the site answers. Firefox then never asks again, for as long as the document lives.
   */
  readonly reason: 'offline' | 'replaced' | 'lost'

  constructor(reason: MissingScript['reason'], cause: unknown) {
    super(cause instanceof Error ? cause.message : String(cause), { cause })
    this.reason = reason
  }
}

/** The one way to load a script that comes later than its page. Finds out why when it doesn't come. */
export async function loadScript<Module>(importModule: () => Promise<Module>): Promise<Module> {
  try {
    return await importModule()
  } catch (error) {
    // A script that this one has asked for by itself.
    if (error instanceof MissingScript) throw error
    const reason = await findReason()
    if (reason) throw new MissingScript(reason, error)
    // The connection broke for a moment only.
    await fetchPreloads()
    try {
      return await importModule()
    } catch (again) {
      // The script came, and failed by itself.
      if (again === error) throw error
      throw new MissingScript((await findReason()) ?? 'lost', again)
    }
  }
}

/** While a page loads, Safari takes a preload that has failed for the script itself, unless it has been fetched. */
async function fetchPreloads(): Promise<void> {
  const links = document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]')
  const signal = AbortSignal.timeout(answerTimeoutMs)
  await Promise.allSettled(Array.from(links, ({ href }) => fetch(href, { signal })))
}

/** Asks for the script that the document began with. A release gives it a new name, as each script that has changed. */
async function findReason(): Promise<MissingScript['reason'] | null> {
  try {
    const first = document.querySelector<HTMLScriptElement>('script[type=module][src]')
    const { status, headers } = await fetch(first?.src ?? '/', {
      method: 'HEAD',
      cache: 'no-store',
      signal: AbortSignal.timeout(answerTimeoutMs),
    })
    if (status >= 500) return 'offline'
    // Some servers answer with the start page for whatever they don't have.
    return headers.get('Content-Type')?.includes('javascript') ? null : 'replaced'
  } catch {
    return 'offline'
  }
}

/** Whether another document can have what this one can't. */
export function needsReload(failure: unknown): boolean {
  return failure instanceof MissingScript && failure.reason !== 'offline'
}

/** For a script that the page can't do without: a release that has replaced it is followed at once. */
export function loadNeeded<Module>(importModule: () => Promise<Module>): Promise<Module> {
  return followRelease(loadScript(importModule))
}

/** The same for what is made with scripts that may be missing. */
export async function followRelease<Result>(needed: Promise<Result>): Promise<Result> {
  try {
    return await needed
  } catch (error) {
    // The page is on its way out: nobody waits for an answer.
    if (reloadForMissingScript(error)) return new Promise(() => {})
    throw error
  }
}

let isLeaving = false

/**
 * Loads the whole document anew when a script can't be had in this one, say because a release has replaced it. The
 * viewer stays at the same address and in the same place of the history. `keep` is called before: it saves what they
 * have written.
 *
 * Returns false when that wouldn't help, and the caller has to show the failure: the site can't be reached, or this very
 * document was begun for a missing script a moment ago.
 */
export function reloadForMissingScript(failure: unknown, keep?: () => void): boolean {
  if (!needsReload(failure)) return false
  if (isLeaving) return true
  if (history.state?.startedOver && performance.now() < soonMs) return false
  keep?.()
  history.replaceState({ ...history.state, startedOver: true }, '')
  isLeaving = true
  location.reload()
  return true
}

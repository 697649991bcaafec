/** A site that stays silent for longer can't be reached. */
const answerTimeoutMs = 5000

/** A script that the page needs and can't have now. */
export class MissingScript extends Error {
  override readonly name = 'MissingScript'
  /**
   * `offline`: the site can't be reached. `replaced`: it has other scripts since its last release. `kept`: the browser
   * remembers that the script once couldn't be had, for as long as the document lives.
   */
  readonly reason: 'offline' | 'replaced' | 'kept'

  constructor(reason: MissingScript['reason'], cause: unknown) {
    super(cause instanceof Error ? cause.message : String(cause), { cause })
    this.reason = reason
  }
}

/** Loads a script, and finds out why when it doesn't come. */
export async function loadScript<Module>(importModule: () => Promise<Module>): Promise<Module> {
  try {
    return await importModule()
  } catch (error) {
    const reason = await findReason()
    if (reason !== null) throw new MissingScript(reason, error)
    // The line broke for a moment only: the script can be had. Safari keeps a preload's failure until it is fetched.
    const links = document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]')
    await Promise.allSettled(
      Array.from(links, ({ href }) =>
        fetch(href, { signal: AbortSignal.timeout(answerTimeoutMs) }),
      ),
    )
    return importModule().catch((again: unknown) => {
      // The script came, and failed by itself.
      if (again === error) throw again
      // Firefox doesn't ask again in the same document.
      throw new MissingScript('kept', again)
    })
  }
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

let isLeaving = false

/**
 * Follows a release that has replaced a script: loads the document anew, at the same address and in the same place of
 * the history. Only once there. False leaves the failure to the caller. `keep` puts into safety what has been written.
 */
export function startOver(failure: unknown, keep?: () => void): boolean {
  if (!(failure instanceof MissingScript) || failure.reason === 'offline') return false
  if (isLeaving) return true
  if (history.state?.startedOver) return false
  keep?.()
  history.replaceState({ ...history.state, startedOver: true }, '')
  isLeaving = true
  location.reload()
  return true
}

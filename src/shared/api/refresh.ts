import {
  focusManager,
  type InvalidateQueryFilters,
  type Query,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query'
import { AppError, isPassingFailure } from './errors'
import { timerDelay } from './timer-delay'

/** A read without a reply for so long, in milliseconds, keeps nothing waiting any more. */
const longestWait = 30_000

/** What could not be read again is tried after so long, in milliseconds, then after twice as long. */
const firstPause = 2000
const longestPause = 30_000
/** What has failed at one moment goes on within so long, not at one moment too. */
const spread = 1000

interface Pause {
  /** How often in a row reading has failed in passing. */
  tries: number
  /** The last time. Null once the next try begins. */
  failure: Error | null
}

const pauses = new WeakMap<Query, Pause>()

/** The one read more that follows the read under way. */
const nextReads = new WeakMap<Query, Promise<void>>()

/**
 * Marks what the filters find as out of date and reads again what is on screen. It settles once that has ended,
 * well or badly. A read under way goes on to its end, and one more follows it, however often this is asked for
 * meanwhile: starting over each time would keep every reply away while changes come faster than replies.
 *
 * When only a part has changed, `readPart` may read that alone. It resolves to all that is then known.
 */
export async function refreshQueries(
  client: QueryClient,
  filters: InvalidateQueryFilters = {},
  readPart?: (query: Query) => Promise<unknown> | undefined,
): Promise<void> {
  const { refetchType = 'active' } = filters
  const refresh = (query: Query) => {
    const read = async (part?: typeof readPart) => {
      if (!isAskedToWait(query)) {
        const initialPromise = part?.(query)
        await (initialPromise
          ? query.fetch(undefined, { initialPromise }).catch(() => {})
          : client.invalidateQueries({ queryKey: query.queryKey, exact: true, refetchType }))
      }
      readLaterIfFailed(client, query)
    }
    if (!query.promise) return read(readPart)
    const next = nextReads.get(query) ?? readWhenIdle(query, read)
    nextReads.set(query, next)
    return next
  }
  await Promise.all(client.getQueryCache().findAll(filters).map(refresh))
}

/**
 * The same for what others change, which may be several times a second: they don't shorten the pause after a
 * failure, as what the viewer does may.
 */
export function refreshAfterOthers(client: QueryClient, queryKey: QueryKey): Promise<void> {
  const isPausing = (query: Query) => {
    const { error } = query.state
    return error !== null && error === pauses.get(query)?.failure
  }
  return refreshQueries(client, { queryKey, predicate: (query) => !isPausing(query) })
}

/** The server has named a time until which it wants to hear nothing of this. */
function isAskedToWait({ state: { error, errorUpdatedAt } }: Query): boolean {
  const passed = Date.now() - errorUpdatedAt
  // Somebody may have set the clock back.
  return passed >= 0 && passed < askedPause(error)
}

function askedPause(error: Error | null): number {
  return error instanceof AppError ? (error.retryAfterSeconds ?? 0) * 1000 : 0
}

/** Nobody announces a change twice: if its read has failed in passing, it is read again after a pause. */
function readLaterIfFailed(client: QueryClient, query: Query): void {
  const { data, error } = query.state
  // A page without data offers to repeat the read. During the server's own pause that wouldn't help.
  const isOffered = data === undefined && !isAskedToWait(query)
  if (isOffered || !isPassingFailure(error)) {
    pauses.delete(query)
    return
  }
  const last = pauses.get(query)
  if (last?.failure === error) return
  const tries = last?.tries ?? 0
  const pause: Pause = { tries: tries + 1, failure: error }
  pauses.set(query, pause)

  const goOn = () => {
    // Somebody has tried since.
    if (pauses.get(query) !== pause) return
    pause.failure = null
    if (query.isActive() && query.state.error) {
      void refreshQueries(client, { queryKey: query.queryKey, exact: true })
    } else {
      pauses.delete(query)
    }
  }
  const ownPause = Math.min(firstPause * 2 ** tries, longestPause)
  afterPause(Math.max(askedPause(error), ownPause), goOn)
}

/** A page that nobody looks at doesn't go on until somebody does. */
function afterPause(pause: number, goOn: () => void): void {
  setTimeout(
    () => {
      if (focusManager.isFocused()) {
        goOn()
        return
      }
      const stop = focusManager.subscribe(() => {
        stop()
        afterPause(0, goOn)
      })
    },
    timerDelay(pause + Math.random() * spread),
  )
}

/** Forgets what isn't on screen, so that a page opened later doesn't show it as it was. */
export function forgetHidden(client: QueryClient, filters: InvalidateQueryFilters): void {
  const hidden = client.getQueryCache().findAll({ ...filters, type: 'inactive' })
  for (const query of hidden) query.reset()
}

export function refreshOrForget(
  client: QueryClient,
  filters: InvalidateQueryFilters,
): Promise<void> {
  forgetHidden(client, filters)
  return refreshQueries(client, filters)
}

async function readWhenIdle(query: Query, read: () => Promise<void>): Promise<void> {
  const giveUp = () => void query.cancel({ revert: true })
  const timer = setTimeout(giveUp, longestWait)
  // Another read may take the place of the one under way, say that of a list's next page.
  while (query.promise) await query.promise.catch(() => {})
  clearTimeout(timer)
  nextReads.delete(query)
  await read()
}

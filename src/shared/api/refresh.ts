import type { InvalidateQueryFilters, Query, QueryClient } from '@tanstack/react-query'
import { AppError, isPassingFailure } from './errors'

/** A read without a reply for so long, in milliseconds, keeps nothing waiting any more. */
const longestWait = 30_000

/** What could not be read again is tried after so long, in milliseconds, then after twice as long. */
const firstPause = 2000
const longestPause = 30_000

/** How often in a row a read has failed in passing, and whether the next one is still to come. */
const pauses = new WeakMap<Query, { tries: number; isOver: boolean }>()

/** The one read more that follows the read under way. */
const nextReads = new WeakMap<Query, Promise<void>>()

/**
 * Marks what the filters find as out of date and reads again what is on screen. It settles once that has ended,
 * well or badly. A read under way goes on to its end, and one more follows it, however often this is asked for
 * meanwhile: starting over each time would keep every reply away while changes come faster than replies.
 */
export async function refreshQueries(
  client: QueryClient,
  filters: InvalidateQueryFilters = {},
): Promise<void> {
  const refresh = (query: Query) => {
    // The server has asked for a pause, at whose end this is read anyway.
    if (pauses.get(query)?.isOver === false) return
    const read = async (): Promise<void> => {
      await client.invalidateQueries({ ...filters, queryKey: query.queryKey, exact: true })
      readLater(query, read)
    }
    if (!query.promise) return read()
    const next = nextReads.get(query) ?? readWhenIdle(query, read)
    nextReads.set(query, next)
    return next
  }
  await Promise.all(client.getQueryCache().findAll(filters).map(refresh))
}

/** Nobody announces a change twice: if its read has failed in passing, it is read again after a pause. */
function readLater(query: Query, read: () => Promise<void>): void {
  const { error, data } = query.state
  if (data === undefined || !query.isActive() || !isPassingFailure(error)) {
    pauses.delete(query)
    return
  }
  const tries = pauses.get(query)?.tries ?? 0
  const pause = { tries: tries + 1, isOver: false }
  pauses.set(query, pause)
  const asked = error instanceof AppError ? (error.retryAfterSeconds ?? 0) * 1000 : 0
  const wait = Math.max(asked, Math.min(firstPause * 2 ** tries, longestPause))
  setTimeout(() => {
    pause.isOver = true
    if (query.isActive()) void read()
  }, wait)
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

/*
 * Gets the opening and ending of an episode and checks them before the player may seek by them.
 * The hook decides whether enough is known to ask, then `fetchSkipTimes` sends the request,
 * validates the body and turns its list of results into an object with at most one section of each
 * type. Any broken rule rejects the whole answer, so callers get either consistent sections or an
 * error.
 */
import { skipToken, useQuery } from '@tanstack/react-query'
import { animeKeys } from '@/shared/api/queries/query-keys'
import { requireValid } from '@/shared/contracts/require-valid'
import { validateSkipTimes } from '@/shared/contracts/skip-times.contract'
import { skipTimesBase } from '@/shared/env'
import { cacheBriefly } from '../common/query-caching'
import { parseEpisodeNumber } from '../episodes/episode-labels'

/** The end time is exclusive. */
interface SkipSection {
  startTime: number
  endTime: number
}

/** The opening and ending of an episode. */
export interface SkipTimes {
  op?: SkipSection
  ed?: SkipSection
}

/**
 * One shared object, so that a component without times sees the same reference on every render.
 */
export const noSkipTimes: SkipTimes = {}

const isPositiveInteger = (value: number) => Number.isSafeInteger(value) && value > 0

/** Fetches from an external service, which identifies an episode by number and duration. */
export async function fetchSkipTimes(
  malId: number,
  episodeNumber: number,
  episodeLength: number,
  signal?: AbortSignal,
): Promise<SkipTimes> {
  if (!isPositiveInteger(malId) || !isPositiveInteger(episodeNumber)) {
    throw new TypeError('Некорректная ссылка на серию ZadSkip')
  }
  if (!(Number.isFinite(episodeLength) && episodeLength > 0)) {
    throw new TypeError('Неизвестная длительность видео')
  }
  const query = new URLSearchParams([
    ['types[]', 'op'],
    ['types[]', 'ed'],
    ['episodeLength', String(episodeLength)],
  ])
  const response = await fetch(`${skipTimesBase()}/skip-times/${malId}/${episodeNumber}?${query}`, {
    credentials: 'omit',
    cache: 'no-store',
    signal: signal ?? null,
  })
  // A 404 goes on to the body check, because the service also answers so when it has no times for
  // the episode.
  if (!response.ok && response.status !== 404) {
    throw new Error(`ZadSkip вернул HTTP ${response.status}`)
  }
  const problem = 'Некорректный ответ ZadSkip'
  const body = requireValid(await response.json(), validateSkipTimes, problem)
  // The body repeats the HTTP status; if they disagree, it can't be told which one holds.
  if (body.statusCode !== response.status) throw new TypeError(problem)

  const times: SkipTimes = {}
  for (const { interval, skipType } of body.results) {
    const { startTime, endTime } = interval
    // An end equal to the duration passes. The last condition catches a second section of the same
    // type, which would otherwise replace the first.
    if (endTime <= startTime || endTime > episodeLength || times[skipType]) {
      throw new TypeError('Некорректные границы интервала ZadSkip')
    }
    times[skipType] = interval
  }
  const { op, ed } = times
  // Sections may touch, as ends are exclusive: with an opening of 60 to 150, an ending from 150
  // passes, since 150 < 150 is false, but one from 149 is refused.
  if (op && ed && op.startTime < ed.endTime && ed.startTime < op.endTime) {
    throw new TypeError('Интервалы ZadSkip пересекаются')
  }
  return times
}

interface SkipTimesQuery {
  malId: number | null
  /** As the catalogue names it. */
  episodeNumber: string | null
  duration: number
  sourceId: string | undefined
}

/** Other recordings of an episode may be cut differently, so each source has its own query. */
export function useSkipTimes({ malId, episodeNumber, duration, sourceId }: SkipTimesQuery) {
  const number = parseEpisodeNumber(episodeNumber)
  // A video's duration is NaN until its metadata has loaded, so the query waits for that as well
  // as for the ids.
  const known = sourceId && malId && number && Number.isFinite(duration) && duration > 0
  // Null leads to `skipToken`, which keeps the query idle instead of letting the fetch throw on
  // missing values.
  const request = known ? { malId, episodeNumber: number, episodeLength: duration } : null
  return useQuery({
    ...cacheBriefly,
    queryKey: animeKeys.skipTimes(sourceId, request),
    queryFn: request
      ? ({ signal }) =>
          fetchSkipTimes(request.malId, request.episodeNumber, request.episodeLength, signal)
      : skipToken,
  })
}

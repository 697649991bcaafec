import { skipToken, useQuery } from '@tanstack/react-query'
import { animeKeys } from '@/shared/api/queries/query-keys'
import { requireValid } from '@/shared/contracts/require-valid'
import { validateSkipTimes } from '@/shared/contracts/skip-times.contract'
import { skipTimesBase } from '@/shared/env'
import { parseEpisodeNumber } from '../episodes/episode-labels'
import { cacheBriefly } from '../shared/query-caching'

/** From its first second up to, but without, its last. */
interface SkipSection {
  startTime: number
  endTime: number
}

/** Where the opening and the ending of an episode lie. */
export interface SkipTimes {
  op?: SkipSection
  ed?: SkipSection
}

export const noSkipTimes: SkipTimes = {}

const isPositiveInteger = (value: number) => Number.isSafeInteger(value) && value > 0

/** Asks the outside service, which knows an episode by its number and length. */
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
  if (!response.ok && response.status !== 404) {
    throw new Error(`ZadSkip вернул HTTP ${response.status}`)
  }
  const problem = 'Некорректный ответ ZadSkip'
  const body = requireValid(await response.json(), validateSkipTimes, problem)
  if (body.statusCode !== response.status) throw new TypeError(problem)

  const times: SkipTimes = {}
  for (const { interval, skipType } of body.results) {
    const { startTime, endTime } = interval
    if (endTime <= startTime || endTime > episodeLength || times[skipType]) {
      throw new TypeError('Некорректные границы интервала ZadSkip')
    }
    times[skipType] = interval
  }
  const { op, ed } = times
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

/** Another recording of the same episode may be cut differently, so each source asks for itself. */
export function useSkipTimes({ malId, episodeNumber, duration, sourceId }: SkipTimesQuery) {
  const number = parseEpisodeNumber(episodeNumber)
  const known = sourceId && malId && number && Number.isFinite(duration) && duration > 0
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

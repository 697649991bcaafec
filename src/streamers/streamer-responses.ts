import { requireValid } from '@/shared/contracts/require-valid'
import {
  isStreamerDetail,
  isStreamerDirectory,
  type StreamerDetail,
  type StreamerDirectory,
} from '@/shared/contracts/streamers.contract'

function allDiffer(ids: readonly (string | number)[]): boolean {
  return new Set(ids).size === ids.length
}

export function requireStreamers(value: unknown): StreamerDirectory {
  const problem = 'Invalid streamer directory'
  const directory = requireValid(value, isStreamerDirectory, problem)
  if (!allDiffer(directory.items.map(({ id }) => id))) throw new TypeError(problem)
  return directory
}

/** The response must have exactly the requested id. */
export function requireStreamerDetail(value: unknown, streamerId: string): StreamerDetail {
  const problem = 'Invalid streamer archive'
  const streamer = requireValid(value, isStreamerDetail, problem)
  if (streamer.id !== streamerId || !allDiffer(streamer.archives.map(({ anime }) => anime.id))) {
    throw new TypeError(problem)
  }
  return streamer
}

/*
 * Turns unknown server responses into typed streamer data. The contract check comes first, then
 * the checks that compare values with each other, and both fail with the same message.
 */
import { requireValid } from '@/shared/contracts/require-valid'
import {
  isStreamerDetail,
  isStreamerDirectory,
  type StreamerDetail,
  type StreamerDirectory,
} from '@/shared/contracts/streamers.contract'

function areUnique(ids: readonly (string | number)[]): boolean {
  // A set drops repeats: ids 5 and 5 give a size of 1 against a length of 2.
  return new Set(ids).size === ids.length
}

export function requireStreamers(value: unknown): StreamerDirectory {
  const errorText = 'Invalid streamer directory'
  const directory = requireValid(value, isStreamerDirectory, errorText)
  if (!areUnique(directory.items.map(({ id }) => id))) throw new TypeError(errorText)
  return directory
}

/** The response must have exactly the requested id. */
export function requireStreamerDetail(value: unknown, streamerId: string): StreamerDetail {
  const errorText = 'Invalid streamer archive'
  const streamer = requireValid(value, isStreamerDetail, errorText)
  // `findArchive` returns the first match, so a second archive with the same anime id could never
  // be opened.
  if (streamer.id !== streamerId || !areUnique(streamer.archives.map(({ anime }) => anime.id))) {
    throw new TypeError(errorText)
  }
  return streamer
}

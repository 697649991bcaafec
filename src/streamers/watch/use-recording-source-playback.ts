/*
 * Combines the request for a recording's file with the state of the standalone player that plays
 * it.
 */
import { useQuery } from '@tanstack/react-query'
import { useStandalonePlayback } from '@/player/standalone/use-standalone-playback'
import { recordingSourceQuery } from '../streamers-api'

export function useRecordingSourcePlayback(streamerId: string, recordingUrl: string) {
  const { data, isSuccess, isPending, isFetching, isError, refetch } = useQuery(
    recordingSourceQuery(streamerId, recordingUrl),
  )
  // During a refetch the query still holds the old data, which is withheld so that the player
  // doesn't go on with the old URL.
  const source = isSuccess && !isFetching ? data : null
  const playback = useStandalonePlayback(source, recordingUrl)
  const { videoError } = playback.media
  return {
    playback,
    loading: isPending || isFetching,
    failed: isError || videoError,
    available: source !== null && !videoError,
    // A retry during a running request joins it instead of starting another.
    retry: () => void refetch({ cancelRefetch: false }),
  }
}

import { useQuery } from '@tanstack/react-query'
import { useStandalonePlayback } from '@/player/standalone/use-standalone-playback'
import type { PlayerMediaSource } from '@/player/terms/player-media'
import { streamerKeys } from '@/shared/api/query-keys'
import { fetchRecordingSource } from '../streamers-api'

/** Plays a recording whose file the server finds, anew for each showing: its address doesn't last. */
export function useRecordingSourcePlayback(streamerId: string, recordingUrl: string) {
  const { data, isSuccess, isPending, isFetching, isError, refetch } = useQuery({
    queryKey: streamerKeys.recordingSource(streamerId, recordingUrl),
    queryFn: async ({ signal }): Promise<PlayerMediaSource> => {
      const src = await fetchRecordingSource(streamerId, recordingUrl, signal)
      return { src, format: 'mp4', quality: 'original', hls: null }
    },
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
    // The player loads each new record, also one with the address that it had.
    structuralSharing: false,
  })
  const source = isSuccess && !isFetching ? data : null
  const playback = useStandalonePlayback(source, recordingUrl)
  const { videoError } = playback.media
  return {
    playback,
    loading: isPending || isFetching,
    failed: isError || videoError,
    available: source !== null && !videoError,
    retry: () => void refetch({ cancelRefetch: false }),
  }
}

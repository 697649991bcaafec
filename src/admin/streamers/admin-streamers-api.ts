/*
 * Query hooks for the streamer list and for a single streamer in the admin panel. They reuse the
 * general streamer fetchers with the `'administrator'` argument, under admin keys that include the
 * viewer.
 */
import { adminKeys } from '@/shared/api/queries/query-keys'
import { fetchStreamerDetail, fetchStreamers } from '@/streamers/streamers-api'
import { useAdminQuery } from '../admin-queries'

export function useAdminStreamers() {
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.streamers(viewer),
    queryFn: ({ signal }) => fetchStreamers(signal, 'administrator'),
  }))
}

/**
 * The streamer's id is in the key too, so opening another record never shows the previous one's
 * data.
 */
export function useAdminStreamer(streamerId: string) {
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.streamer(streamerId, viewer),
    queryFn: ({ signal }) => fetchStreamerDetail(streamerId, signal, 'administrator'),
    // A colleague may have changed the record at any time.
    staleTime: 0,
  }))
}

/*
 * Reads the admin presence, site and retention reports and offers a query hook for each. A hook
 * builds a query whose key includes the viewer; the query function passes its abort signal to the
 * matching fetcher, which requests the report with `withoutCache` and hands the response and a
 * validator to `requireAdminResponse`.
 */
import { apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import { adminKeys } from '@/shared/api/queries/query-keys'
import {
  type AdminPresenceResponse,
  type AdminStatsResponse,
  type RetentionReportResponse,
  validateAdminPresence,
  validateAdminStats,
  validateRetentionReport,
} from '@/shared/contracts/admin-statistics.contract'
import { presenceConfig } from '@/shared/contracts/tables/realtime'
import { requireAdminResponse, useAdminQuery } from '../admin-queries'

/**
 * Takes the query's signal so that the request can be cancelled once its result is no longer
 * wanted.
 */
export async function fetchAdminPresence(signal: AbortSignal): Promise<AdminPresenceResponse> {
  const response = await apiClient.get('/admin/presence', withoutCache({ signal }))
  return requireAdminResponse(response, validateAdminPresence)
}

/**
 * Unlike the other two hooks, this one sets its own stale time and refetch interval, because the
 * number of visitors online changes constantly.
 */
export function useAdminPresence() {
  // The viewer is part of the key, so a report cached for one viewer isn't shown to another.
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.presence(viewer),
    queryFn: ({ signal }) => fetchAdminPresence(signal),
    staleTime: presenceConfig.statsStaleTimeMs,
    refetchInterval: presenceConfig.statsRefetchIntervalMs,
  }))
}

export async function fetchAdminStats(signal: AbortSignal): Promise<AdminStatsResponse> {
  const response = await apiClient.get('/admin/stats', withoutCache({ signal }))
  return requireAdminResponse(response, validateAdminStats)
}

export function useAdminStats() {
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.stats(viewer),
    queryFn: ({ signal }) => fetchAdminStats(signal),
  }))
}

export async function fetchAdminRetention(signal: AbortSignal): Promise<RetentionReportResponse> {
  const response = await apiClient.get('/admin/retention', withoutCache({ signal }))
  return requireAdminResponse(response, validateRetentionReport)
}

export function useAdminRetention() {
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.retention(viewer),
    queryFn: ({ signal }) => fetchAdminRetention(signal),
  }))
}

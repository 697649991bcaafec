/*
 * Talks to the admin endpoints for reports and reported messages. Reading checks the conditions
 * before the request and the response after it, so callers get a validated list or a rejected
 * promise. The deletions share one helper and return no data; the cached query for a page wraps
 * the reading function.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutCache } from '@/shared/api/http/request-options'
import { adminKeys } from '@/shared/api/queries/query-keys'
import {
  type AdminReportListResponse,
  validateAdminReportList,
  validateAdminReportListRequest,
} from '@/shared/contracts/admin-reports.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { adminReportsPaging } from '@/shared/contracts/tables/admin'
import { requireAdminResponse, useAdminQuery } from '../admin-queries'

/**
 * Pages are numbered from 1. For page 2 with 20 per page the request is
 * `/admin/reports?page=2&per_page=20`, sent with `no-store`.
 */
export async function fetchAdminReports(
  page: number,
  perPage: number,
  signal: AbortSignal,
): Promise<AdminReportListResponse> {
  const request = { page, per_page: perPage }
  // Must come before the request: invalid conditions reject the promise and nothing is sent.
  requireValid(request, validateAdminReportListRequest, 'Некорректные условия просмотра жалоб')
  const query = new URLSearchParams({ page: String(page), per_page: String(perPage) })
  const response = await apiClient.get(`/admin/reports?${query}`, withoutCache({ signal }))
  return requireAdminResponse(response, validateAdminReportList)
}

/**
 * Sends no body. Ids and usernames have to be encoded by the caller, since the path is used as
 * given.
 */
function remove(path: string, options: ApiRequestOptions): Promise<void> {
  return apiClient.empty('DELETE', path, undefined, options)
}

export function clearAdminReports(options: ApiRequestOptions): Promise<void> {
  return remove('/admin/reports', options)
}

export function clearAdminReport(reportId: string, options: ApiRequestOptions): Promise<void> {
  return remove(`/admin/reports/${encodePathSegment(reportId)}`, options)
}

/**
 * Selects by username, not by user id, so it can't be used for a reporter whose username is null.
 */
export function clearReporterReports(username: string, options: ApiRequestOptions): Promise<void> {
  return remove(`/admin/reports/reporter/${encodePathSegment(username)}`, options)
}

/**
 * Global and direct messages have separate endpoints, so the caller must know the message's type.
 */
export function deleteAdminGlobalMessage(
  messageId: string,
  options: ApiRequestOptions,
): Promise<void> {
  return remove(`/admin/messages/global/${encodePathSegment(messageId)}`, options)
}

export function deleteAdminDirectMessage(
  messageId: string,
  options: ApiRequestOptions,
): Promise<void> {
  return remove(`/admin/messages/direct/${encodePathSegment(messageId)}`, options)
}

export function useAdminReports(page: number) {
  const { pageSize } = adminReportsPaging
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.reports(page, pageSize, viewer),
    queryFn: ({ signal }) => fetchAdminReports(page, pageSize, signal),
  }))
}

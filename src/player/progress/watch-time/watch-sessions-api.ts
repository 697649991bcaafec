/*
 * Sends the requests that open a watch session and report progress in it. Both check the request
 * before it is sent and the response before the caller gets it, so a mismatch on either side
 * rejects the promise. The progress queue takes such a contract error as permanent and stops
 * instead of retrying.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutToast } from '@/shared/api/http/request-options'
import {
  validateWatchProgressReport,
  validateWatchProgressResult,
  validateWatchSession,
  validateWatchSessionStart,
  type WatchProgressReport,
  type WatchProgressResult,
  type WatchSession,
  type WatchSessionStartRequest,
} from '@/shared/contracts/watch-sessions.contract'
import { requireContract } from './contract-error'

export async function startWatchSession(
  request: WatchSessionStartRequest,
  options?: ApiRequestOptions,
): Promise<WatchSession> {
  requireContract(request, validateWatchSessionStart, 'Некорректные параметры учёта просмотра')
  return requireContract(
    await apiClient.post('/me/watch-sessions', request, withoutToast(options)),
    validateWatchSession,
    'Некорректная сессия учёта просмотра',
  )
}

/** Uses `keepalive`, because the last report is sent while the page closes. */
export async function reportWatchProgress(
  report: WatchProgressReport,
  options?: ApiRequestOptions,
): Promise<WatchProgressResult> {
  requireContract(report, validateWatchProgressReport, 'Некорректный отчёт просмотра')
  // `keepalive` comes after the caller's options, so they can't switch it off.
  return requireContract(
    await apiClient.post(
      '/me/watch-progress',
      report,
      withoutToast({ ...options, keepalive: true }),
    ),
    validateWatchProgressResult,
    'Некорректный результат учёта просмотра',
  )
}

import { freshCall } from '@/shared/api/call-options'
import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import { userPath } from '@/shared/api/social-api'
import { isWatchStats, type WatchStats } from '@/shared/contracts/watch-stats.contract'
import { requireContract } from './contract-error'

/** How long a viewer's statistics and level count as fresh. */
export const watchStatsRefreshMs = 60_000

export async function fetchWatchStats(
  username: string,
  options?: ApiRequestOptions,
): Promise<WatchStats> {
  const reply = await apiClient.get(`${userPath(username)}/watch-stats`, freshCall(options))
  return requireContract(reply, isWatchStats, 'Некорректная статистика просмотра')
}

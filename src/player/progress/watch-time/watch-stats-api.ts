import { freshCall } from '@/shared/api/call-options'
import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import { userPath } from '@/shared/api/social-api'
import { isWatchStats, type WatchStats } from '@/shared/contracts/watch-stats.contract'
import { requireContract } from './watch-contract'

/** How long somebody's statistics and level are taken as they were read. */
export const watchStatsRefreshMs = 60_000

export async function fetchWatchStats(
  username: string,
  options?: ApiRequestOptions,
): Promise<WatchStats> {
  const reply = await apiClient.get(`${userPath(username)}/watch-stats`, freshCall(options))
  return requireContract(reply, isWatchStats, 'Некорректная статистика просмотра')
}

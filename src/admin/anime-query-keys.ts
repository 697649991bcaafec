import type { QueryKey } from '@tanstack/react-query'
import {
  animeKeys,
  animeListKeys,
  customListKeys,
  socialKeys,
  streamerKeys,
  watchStatsKeys,
} from '@/shared/api/queries/query-keys'

/** Everything that shows titles: invalidated when a title changes or is hidden. */
export const animeQueryKeys: readonly QueryKey[] = [
  animeKeys.all,
  animeListKeys.all,
  customListKeys.all,
  socialKeys.all,
  streamerKeys.all,
  watchStatsKeys.all,
]

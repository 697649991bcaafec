import type { QueryKey } from '@tanstack/react-query'
import {
  animeKeys,
  animeListKeys,
  customListKeys,
  socialKeys,
  streamerKeys,
  watchStatsKeys,
} from '@/shared/api/queries/query-keys'

/** Everything on the site that shows titles: it is read again when one changes or is hidden. */
export const animeQueryKeys: readonly QueryKey[] = [
  animeKeys.all,
  animeListKeys.all,
  customListKeys.all,
  socialKeys.all,
  streamerKeys.all,
  watchStatsKeys.all,
]

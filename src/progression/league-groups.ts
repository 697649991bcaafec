import { progressionConfig } from '@/shared/contracts/tables/progression'

/** In ascending order. */
export const progressionLeagueGroups = progressionConfig.leagues.map((league) => ({
  league,
  ranks: progressionConfig.ranks.filter(({ leagueCode }) => leagueCode === league.code),
}))

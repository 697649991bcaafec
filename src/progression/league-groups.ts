import { progressionConfig } from '@/shared/contracts/tables/progression'

/** The ranks by league, both in rising order. */
export const progressionLeagueGroups = progressionConfig.leagues.map((league) => ({
  league,
  ranks: progressionConfig.ranks.filter(({ leagueCode }) => leagueCode === league.code),
}))

import { type Static, Type } from 'typebox'
import { check } from './check'
import { count, date, nullable, record } from './schemas'

export const AdminPresenceResponse = record({
  online_total: count,
  online_authenticated: count,
  online_guests: count,
})
export type AdminPresenceResponse = Static<typeof AdminPresenceResponse>

export const AdminStatsResponse = record({
  total_users: count,
  new_users_7d: count,
  new_users_30d: count,
  total_anime: count,
  anime_with_ru_translation: count,
})
export type AdminStatsResponse = Static<typeof AdminStatsResponse>

/** The users who registered in one week. The other numbers count what they did since. */
export const RetentionCohortResponse = record({
  week_start: date,
  registered: count,
  completed_profile: count,
  watched_first_day: count,
  completed_episode_first_day: count,
  used_library: count,
  telegram_linked: count,
  /** Users whose first seven days are over. */
  first_week_elapsed: count,
  returned_first_week: count,
  /** Users whose first thirty days are over. */
  first_month_elapsed: count,
  returned_days_8_30: count,
  active_recently: count,
})
export type RetentionCohortResponse = Static<typeof RetentionCohortResponse>

export const RetentionReportResponse = record({
  calendar_day: date,
  /** The first day with recorded visits, or null. */
  activity_tracked_since: nullable(date),
  active_users: record({ day: count, week: count, month: count }),
  cohorts: Type.Array(RetentionCohortResponse, { minItems: 12, maxItems: 12 }),
})
export type RetentionReportResponse = Static<typeof RetentionReportResponse>

export const validateAdminPresence = check(AdminPresenceResponse)
export const validateAdminStats = check(AdminStatsResponse)
export const validateRetentionReport = check(RetentionReportResponse)

/*
 * Computes the admin figures from the list of registrations, the catalog and the open realtime
 * connections. Nothing is cached, so each call reflects the world's clock. Retention works in
 * whole Moscow calendar days, numbered from the epoch, while the new-user counts use exact times.
 * Users are grouped by the Monday of the week they registered in, and each group is then measured
 * by its members' recorded activity.
 */
import type {
  AdminPresenceResponse,
  AdminStatsResponse,
  RetentionCohortResponse,
  RetentionReportResponse,
} from '@/shared/contracts/admin-statistics.contract'
import { catalog } from '../catalog/catalog'
import { dayLength, moscowDay } from '../moscow-time'
import { realtimeConnections } from '../people/realtime'
import type { Registration } from '../seed/admin/registrations'
import type { World } from '../state-and-clock'
import { registrations } from './users'

const weekDays = 7
const cohortCount = 12
/** How long the site has tracked visits. */
const trackedDays = 75

/**
 * Takes a day number, not a time: `mondayOf(4)` stays 4, because (4 + 3) % 7 is 0, and becomes
 * 1970-01-05.
 */
const dateOf = (day: number) => new Date(day * dayLength).toISOString().slice(0, 10)
/** The epoch began on a Thursday. */
const mondayOf = (day: number) => day - ((day + 3) % weekDays)
const registeredOn = ({ account }: Registration) => moscowDay(Date.parse(account.created_at))

/** Signed-in viewers plus a made-up number of users that changes over time. */
export function presence(world: World): AdminPresenceResponse {
  // The set counts a viewer with several open tabs once.
  const viewers = new Set([...realtimeConnections(world)].map(({ accountId }) => accountId)).size
  // Swings between 0.8 and 1.2, with a full wave about every 25 minutes. Guests use its square, so
  // they vary more: with 100 active users, accounts range from 24 to 36 and guests from 14 to 32.
  const fluctuation = 1 + 0.2 * Math.sin(world.now() / 240_000)
  const activeUsers = registrations(world).filter(
    ({ activity }) => activity.daysSinceVisit < 1,
  ).length
  const online_authenticated = viewers + Math.round(0.3 * activeUsers * fluctuation)
  const online_guests = Math.round(0.22 * activeUsers * fluctuation ** 2)
  return {
    online_total: online_authenticated + online_guests,
    online_authenticated,
    online_guests,
  }
}

export function siteStats(world: World): AdminStatsResponse {
  const users = registrations(world)
  const countNewWithin = (days: number) => {
    // A sliding window that ends now, not at midnight.
    const start = world.now() - days * dayLength
    return users.filter(({ account }) => Date.parse(account.created_at) > start).length
  }
  const titles = catalog(world).all()
  return {
    total_users: users.length,
    new_users_7d: countNewWithin(7),
    new_users_30d: countNewWithin(30),
    total_anime: titles.length,
    anime_with_ru_translation: titles.filter(({ summary }) => summary.title !== null).length,
  }
}

export function retention(world: World): RetentionReportResponse {
  const users = registrations(world)
  const today = moscowDay(world.now())
  // The windows overlap: someone who visited today counts in the day, the week and the month.
  const countActiveWithin = (days: number) =>
    users.filter(({ activity }) => activity.daysSinceVisit < days).length
  return {
    calendar_day: dateOf(today),
    activity_tracked_since: dateOf(today - trackedDays),
    active_users: {
      day: countActiveWithin(1),
      week: countActiveWithin(7),
      month: countActiveWithin(30),
    },
    cohorts: Array.from({ length: cohortCount }, (_, weeksAgo) =>
      cohort(users, mondayOf(today) - weeksAgo * weekDays, today),
    ),
  }
}

/**
 * One row of the report, for users whose registration week starts on `monday`. The caller asks for
 * 12 such weeks, from the current one back to the one that began 77 days before its Monday. An
 * empty week yields zeros.
 */
function cohort(users: Registration[], monday: number, today: number): RetentionCohortResponse {
  const members = users.filter((user) => mondayOf(registeredOn(user)) === monday)
  const count = (test: (user: Registration) => boolean) => members.filter(test).length
  const daysSinceRegistration = (user: Registration) => today - registeredOn(user)
  // Tests for a visit between the two days after registration, both included. Visits older than
  // the tracked period are ignored: for a user who registered 90 days ago, a return on day 5 was
  // 85 days ago and doesn't count, but one on day 15 was exactly 75 days ago and does.
  const returnedOn = (first: number, last: number) => (user: Registration) =>
    user.activity.returns.some(
      (day) => day >= first && day <= last && daysSinceRegistration(user) - day <= trackedDays,
    )
  // The elapsed counts say how many members have had the full period to return in. The comparison
  // is strict because day 7 is still running for someone who registered 7 days ago; they count
  // from day 8.
  return {
    week_start: dateOf(monday),
    registered: members.length,
    completed_profile: count(({ activity }) => activity.completedProfile),
    watched_first_day: count(({ activity }) => activity.watchedFirstDay),
    completed_episode_first_day: count(({ activity }) => activity.completedEpisodeFirstDay),
    used_library: count(({ activity }) => activity.usedLibrary),
    telegram_linked: count(({ account }) =>
      account.linked_accounts.some(({ provider }) => provider === 'telegram'),
    ),
    first_week_elapsed: count((user) => daysSinceRegistration(user) > 7),
    returned_first_week: count(returnedOn(1, 7)),
    first_month_elapsed: count((user) => daysSinceRegistration(user) > 30),
    returned_days_8_30: count(returnedOn(8, 30)),
    active_recently: count(({ activity }) => activity.daysSinceVisit < weekDays),
  }
}

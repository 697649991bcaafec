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

const dateOf = (day: number) => new Date(day * dayLength).toISOString().slice(0, 10)
/** The epoch began on a Thursday. */
const mondayOf = (day: number) => day - ((day + 3) % weekDays)
const registeredOn = ({ account }: Registration) => moscowDay(Date.parse(account.created_at))

/** Signed-in viewers plus a made-up number of users that changes over time. */
export function presence(world: World): AdminPresenceResponse {
  const viewers = new Set([...realtimeConnections(world)].map(({ accountId }) => accountId)).size
  const swing = 1 + 0.2 * Math.sin(world.now() / 240_000)
  const regulars = registrations(world).filter(({ habits }) => habits.lastSeen < 1).length
  const online_authenticated = viewers + Math.round(0.3 * regulars * swing)
  const online_guests = Math.round(0.22 * regulars * swing ** 2)
  return {
    online_total: online_authenticated + online_guests,
    online_authenticated,
    online_guests,
  }
}

export function siteStats(world: World): AdminStatsResponse {
  const people = registrations(world)
  const since = (days: number) => {
    const start = world.now() - days * dayLength
    return people.filter(({ account }) => Date.parse(account.created_at) > start).length
  }
  const titles = catalog(world).all()
  return {
    total_users: people.length,
    new_users_7d: since(7),
    new_users_30d: since(30),
    total_anime: titles.length,
    anime_with_ru_translation: titles.filter(({ summary }) => summary.title !== null).length,
  }
}

export function retention(world: World): RetentionReportResponse {
  const people = registrations(world)
  const today = moscowDay(world.now())
  const seenWithin = (days: number) => people.filter(({ habits }) => habits.lastSeen < days).length
  return {
    calendar_day: dateOf(today),
    activity_tracked_since: dateOf(today - trackedDays),
    active_users: { day: seenWithin(1), week: seenWithin(7), month: seenWithin(30) },
    cohorts: Array.from({ length: cohortCount }, (_, weeksAgo) =>
      cohort(people, mondayOf(today) - weeksAgo * weekDays, today),
    ),
  }
}

function cohort(people: Registration[], monday: number, today: number): RetentionCohortResponse {
  const members = people.filter((person) => mondayOf(registeredOn(person)) === monday)
  const count = (test: (person: Registration) => boolean) => members.filter(test).length
  const daysHere = (person: Registration) => today - registeredOn(person)
  const returnedOn = (first: number, last: number) => (person: Registration) =>
    person.habits.returns.some(
      (day) => day >= first && day <= last && daysHere(person) - day <= trackedDays,
    )
  return {
    week_start: dateOf(monday),
    registered: members.length,
    completed_profile: count(({ habits }) => habits.completedProfile),
    watched_first_day: count(({ habits }) => habits.watchedFirstDay),
    completed_episode_first_day: count(({ habits }) => habits.completedEpisodeFirstDay),
    used_library: count(({ habits }) => habits.usedLibrary),
    telegram_linked: count(({ account }) =>
      account.linked_accounts.some(({ provider }) => provider === 'telegram'),
    ),
    first_week_elapsed: count((person) => daysHere(person) > 7),
    returned_first_week: count(returnedOn(1, 7)),
    first_month_elapsed: count((person) => daysHere(person) > 30),
    returned_days_8_30: count(returnedOn(8, 30)),
    active_recently: count(({ habits }) => habits.lastSeen < weekDays),
  }
}

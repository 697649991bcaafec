/*
 * Generates a fixed-size population of accounts with their activity for the admin pages. Each
 * user's number seeds a generator of its own, so names, providers and visits repeat from run to
 * run, while dates are counted back from the given time. One engagement value drives the whole
 * activity, so the stages agree: whoever completed an episode on the first day also watched that
 * day.
 */
import type { AdminUserResponse } from '@/shared/contracts/admin-users.contract'
import { dayLength } from '../../moscow-time'

/** How a user has used the site, as far as the retention report needs it. */
interface UserActivity {
  completedProfile: boolean
  watchedFirstDay: boolean
  completedEpisodeFirstDay: boolean
  usedLibrary: boolean
  /** Days after the registration on which the user returned. */
  returns: number[]
  /** Days since the last visit. */
  daysSinceVisit: number
}

export interface Registration {
  account: AdminUserResponse
  activity: UserActivity
}

const userCount = 4000
/**
 * Ages fall from nearly this value to 0 as the number grows: user 2000 is about 241 days old, and
 * user 4000 registers right now.
 */
const oldestAccountDays = 900

const names = [
  ...['Алина', 'Артём', 'Варя', 'Глеб', 'Даша', 'Егор', 'Женя', 'Злата', 'Игорь', 'Инга', 'Катя'],
  ...['Кира', 'Лена', 'Марк', 'Мирон', 'Настя', 'Паша', 'Рита', 'Саша', 'Соня', 'Тимур', 'Яна'],
]
const surnames = ['Белых', 'Бондарь', 'Гончар', 'Долгих', 'Коваль', 'Савченко', 'Седых', 'Черных']
const nicknames = [
  ...['chaynik', 'fonarik', 'gnom', 'kometa', 'lampa', 'lis', 'mayak', 'okean', 'poezd', 'ramen'],
  ...['snegopad', 'sova_net', 'tuman', 'ulitka', 'veter', 'yagoda', 'zontik'],
]
const pictures = ['cat', 'fox', 'ghost', 'hero', 'kitsune', 'mask', 'robot']

/** A pseudorandom generator for numbers from 0 to 1, seeded with the user's number. */
export function randomFor(person: number): () => number {
  let state = person
  return () => {
    // Math.imul and the unsigned shift keep the state within 32 bits, which makes the sequence the
    // same on each run.
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0
    // Mixes the high bits into the low ones. Dividing by 2 ** 32 keeps the result below 1, so an
    // index made from it stays inside its list.
    return (Math.imul(state ^ (state >>> 15), 2_246_822_519) >>> 0) / 2 ** 32
  }
}

/** `interest` is between 0 and 1. */
export function activityFor(
  engagement: number,
  accountAgeDays: number,
  random: () => number,
): UserActivity {
  // Higher engagement adds a return in days 1 to 7, then one in days 8 to 30. Returns later than
  // the account's age are dropped.
  const returns = [
    ...(engagement > 0.72 ? [1 + Math.floor(random() * 7)] : []),
    ...(engagement > 0.81 ? [8 + Math.floor(random() * 23)] : []),
  ].filter((day) => day <= accountAgeDays)
  // Without returns, the registration is the last visit. An account of 100 days with returns on
  // days 3 and 20 was last seen 80 days ago.
  const lastReturn = accountAgeDays - Math.max(0, ...returns)
  return {
    completedProfile: engagement > 0.06,
    watchedFirstDay: engagement > 0.48,
    completedEpisodeFirstDay: engagement > 0.62,
    usedLibrary: engagement > 0.55,
    returns,
    daysSinceVisit: engagement > 0.86 ? Math.min(lastReturn, 20 * random() ** 2) : lastReturn,
  }
}

function createRegistration(number: number, now: number): Registration {
  // All draws share this generator, so adding, removing or moving one changes the values drawn
  // after it.
  const random = randomFor(number)
  const pick = (list: readonly string[]) => list[Math.floor(random() * list.length)] ?? ''
  // Registrations increase over time.
  const accountAgeDays = oldestAccountDays * (1 - (number / userCount) ** 0.45)
  const activity = activityFor(random(), accountAgeDays, random)
  const usesTelegram = random() < 0.36
  // 1733 and 4000 have no common divisor, so the suffixes don't repeat: users 1, 2 and 3 get 1733,
  // 3466 and 1199.
  const username = `${pick(nicknames)}_${(number * 1733) % userCount}`
  const name = random() < 0.3 ? `${pick(names)} ${pick(surnames)}` : pick(names)
  const email = `${username}@vantik.example`
  return {
    activity,
    account: {
      id: `7d0f3c4e-0000-4000-8000-${String(100_000 + number).padStart(12, '0')}`,
      username: activity.completedProfile ? username : null,
      name: activity.completedProfile && random() > 0.08 ? name : null,
      avatar: `/people/avatar-${pick(pictures)}.webp`,
      email: usesTelegram ? null : email,
      is_admin: false,
      created_at: new Date(now - accountAgeDays * dayLength).toISOString(),
      linked_accounts: [
        usesTelegram
          ? { provider: 'telegram', provider_id: String(700_000 + number) }
          : { provider: 'google', provider_id: String(109_000 + number) },
      ],
    },
  }
}

/** Accounts that only administrators see. */
export function seedRegistrations(now: number): Registration[] {
  return Array.from({ length: userCount }, (_, index) => createRegistration(index + 1, now))
}

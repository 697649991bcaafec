import type { AdminUserResponse } from '@/shared/contracts/admin-users.contract'
import { dayLength } from '../../moscow-time'

/** How a user has used the site, as far as the retention report needs it. */
interface Habits {
  completedProfile: boolean
  watchedFirstDay: boolean
  completedEpisodeFirstDay: boolean
  usedLibrary: boolean
  /** Days after the registration on which the user returned. */
  returns: number[]
  /** Days since the last visit. */
  lastSeen: number
}

export interface Registration {
  account: AdminUserResponse
  habits: Habits
}

const howMany = 4000
const since = 900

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
export function chancesOf(person: number): () => number {
  let state = person
  return () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0
    return (Math.imul(state ^ (state >>> 15), 2_246_822_519) >>> 0) / 2 ** 32
  }
}

/** `interest` is between 0 and 1. */
export function habitsOf(interest: number, daysHere: number, chance: () => number): Habits {
  const returns = [
    ...(interest > 0.72 ? [1 + Math.floor(chance() * 7)] : []),
    ...(interest > 0.81 ? [8 + Math.floor(chance() * 23)] : []),
  ].filter((day) => day <= daysHere)
  const lastReturn = daysHere - Math.max(0, ...returns)
  return {
    completedProfile: interest > 0.06,
    watchedFirstDay: interest > 0.48,
    completedEpisodeFirstDay: interest > 0.62,
    usedLibrary: interest > 0.55,
    returns,
    lastSeen: interest > 0.86 ? Math.min(lastReturn, 20 * chance() ** 2) : lastReturn,
  }
}

function register(number: number, now: number): Registration {
  const chance = chancesOf(number)
  const pick = (list: readonly string[]) => list[Math.floor(chance() * list.length)] ?? ''
  // Registrations increase over time.
  const daysHere = since * (1 - (number / howMany) ** 0.45)
  const habits = habitsOf(chance(), daysHere, chance)
  const viaTelegram = chance() < 0.36
  const username = `${pick(nicknames)}_${(number * 1733) % howMany}`
  const name = chance() < 0.3 ? `${pick(names)} ${pick(surnames)}` : pick(names)
  const email = `${username}@vantik.example`
  return {
    habits,
    account: {
      id: `7d0f3c4e-0000-4000-8000-${String(100_000 + number).padStart(12, '0')}`,
      username: habits.completedProfile ? username : null,
      name: habits.completedProfile && chance() > 0.08 ? name : null,
      avatar: `/people/avatar-${pick(pictures)}.webp`,
      email: viaTelegram ? null : email,
      is_admin: false,
      created_at: new Date(now - daysHere * dayLength).toISOString(),
      linked_accounts: [
        viaTelegram
          ? { provider: 'telegram', provider_id: String(700_000 + number) }
          : { provider: 'google', provider_id: String(109_000 + number) },
      ],
    },
  }
}

/** Accounts that only administrators see. */
export function seedRegistrations(now: number): Registration[] {
  return Array.from({ length: howMany }, (_, index) => register(index + 1, now))
}

/*
 * Defines the users and turns usernames into ids. `seedPeople` expands each short description into
 * an account with cosmetics and a profile, while other seeds call `personId` to refer to the same
 * users without building accounts. Both go through `idOf`, which depends only on a person's
 * number, so the ids agree whatever the order of calls.
 */
import type { CosmeticItemResponse } from '@/shared/contracts/cosmetics.contract'
import type { Account } from '../people/accounts'
import { backgroundUsers } from './background-users'
import { cosmetic } from './cosmetics'

/**
 * Short form of an account, holding what differs between users; `seedPeople` derives the rest,
 * such as the email and the linked sign-in.
 */
interface Person {
  /** The last digits of the id. Don't change it when users are added or reordered. */
  number: number
  username: string
  name: string | null
  /**
   * File name under /people, without the extension.
   */
  picture: string
  bio: string | null
  /** Names of cosmetics. The first of each kind is equipped. */
  owns: string[]
  coins: number
  /** Days since the user signed up. */
  accountAgeDays: number
  isAdmin?: true
  isPrivate?: true
  isBackgroundUser?: true
}

/**
 * Numbers up to 100 are free for people written out here, as background users count from 101.
 * Theirs come from the position in `backgroundUsers`, so new ones belong at its end: inserting one
 * earlier would shift the ids of those after it.
 */
const people: Person[] = [
  {
    number: 1,
    username: 'mika',
    name: 'Мика',
    picture: 'mika',
    bio: 'Рисую раскадровки ночью, смотрю мистику утром. Собираю сцены с дождём: уже сто двенадцать.',
    owns: [
      'Лунный прилив',
      'Лагуна',
      'Фонари над рекой',
      'Сакура в полночь',
      'Кошачьи наушники',
      'Орбита',
      'Шестерёнка',
      'Бирюза',
      'Робот с вахты',
      'Кот',
    ],
    coins: 1240,
    accountAgeDays: 894,
  },
  {
    number: 3,
    username: 'sova',
    name: 'Сова',
    picture: 'sova',
    bio: 'Слежу за порядком и за расписанием серий. Если что-то сломалось, пишите: я всё равно не сплю.',
    owns: ['Фонарщик луны', 'Гроза', 'Дракон северного сияния', 'Полярный круг'],
    coins: 8800,
    accountAgeDays: 1130,
    isAdmin: true,
  },
  {
    number: 2,
    username: 'rin_s',
    name: 'Рин Савельева',
    picture: 'rin',
    bio: 'Записываю, на какой минуте заплакала. Рекорд пока у «Снега для Аманэ»: 0:40, это ещё титры.',
    owns: ['Лепестки', 'Персиковый сад', 'Лиловая роща', 'Коралл'],
    coins: 410,
    accountAgeDays: 636,
  },
  {
    number: 4,
    username: 'oleg_kometa',
    name: 'Олег',
    picture: 'oleg',
    bio: 'Бухгалтер. Всё, что вы смотрите, на самом деле про налоги, и у меня есть тезисы.',
    owns: ['Хвост кометы', 'Абрикос', 'Мятные горы'],
    coins: 2026,
    accountAgeDays: 637,
  },
  {
    number: 5,
    username: 'chai_posle_polunochi',
    name: 'Мастер бесконечной ночи и немножко чая',
    picture: 'kira',
    bio: 'Досматриваю сезон за ночь, утром отрицаю.',
    owns: ['Крылья полуночи', 'Живая вода', 'Девятый вал', 'Привидение, которое рано встаёт'],
    coins: 75,
    accountAgeDays: 612,
    isPrivate: true,
  },
  {
    number: 6,
    username: 'tasya_m',
    name: 'Тася Морева',
    picture: 'tasya',
    bio: 'Аниматор на вольных хлебах. Если в кадре красиво падает ткань, я уже перематываю назад.',
    owns: ['Лоза', 'Фуксия', 'Сирень'],
    coins: 0,
    accountAgeDays: 40,
  },
  {
    number: 7,
    username: 'lev_v_teni',
    name: 'Лев',
    picture: 'lev',
    bio: 'Ужасы смотрю при включённом свете. Не стыдно.',
    owns: ['Аметистовая пещера', 'Сиреневый прилив', 'Перед грозой'],
    coins: 930,
    accountAgeDays: 186,
  },
  {
    number: 8,
    username: 'nika',
    name: 'Ника',
    picture: 'nika',
    bio: 'Диплом почти готов. Третий год.',
    owns: ['Бамбук', 'Лёд'],
    coins: 260,
    accountAgeDays: 593,
  },
  {
    number: 9,
    username: 'g_polozov',
    name: 'Гриша Полозов',
    picture: 'grisha',
    bio: 'Каждый август пересматриваю «Кита». Плачу в разных местах, веду таблицу.',
    owns: ['Костёр', 'Глина'],
    coins: 540,
    accountAgeDays: 118,
  },
  {
    number: 10,
    username: 'yura_ok',
    name: 'Юра',
    picture: 'yura',
    bio: 'Ок.',
    owns: ['Пасмурно'],
    coins: 4100,
    accountAgeDays: 547,
  },
  {
    number: 11,
    username: 'aya_aya',
    name: 'Ая',
    picture: 'aya',
    bio: 'Ищу аниме, где есть кошка и с кошкой всё хорошо. Список веду сама, проверяю до конца.',
    owns: ['Бусины', 'Песок', 'Кот'],
    coins: 120,
    accountAgeDays: 12,
  },
  {
    number: 12,
    username: 'den_2000',
    name: null,
    picture: 'den',
    bio: null,
    owns: [],
    coins: 20,
    accountAgeDays: 2,
  },
  ...backgroundUsers.map(
    ([username, name, picture, accountAgeDays], index): Person => ({
      number: 101 + index,
      username,
      name,
      picture,
      accountAgeDays,
      bio: null,
      owns: [],
      coins: 0,
      isBackgroundUser: true,
    }),
  ),
]

const day = 86_400_000
/**
 * Pads the number to the twelve digits of a UUID's last group: mika ends in 000000000001, the
 * first background user in 000000000101.
 */
const idOf = ({ number }: Person) => `7d0f3c4e-0000-4000-8000-${String(number).padStart(12, '0')}`

export function personId(username: string): string {
  // Takes the first match, so usernames must be unique. Throwing keeps a misspelt name in a seed
  // from turning into an id that belongs to nobody.
  const person = people.find((known) => known.username === username)
  if (!person) throw new RangeError(`Nobody is called ${username}`)
  return idOf(person)
}

/**
 * Each call builds the accounts anew, with sign-up dates counted back from its `now`. Seeds that
 * belong together need the same `now`, as libraries.ts derives its own dates from `created_at`.
 */
export function seedPeople(now: number): Account[] {
  return people.map((person) => {
    const { username, name, picture, bio, isAdmin = false } = person
    const avatar = `/people/${picture}.webp`
    const owned = person.owns.map(cosmetic)
    // `find` returns the first item of a kind, so the order of `owns` decides. Without one, the
    // frame and name colour become null, while the cover falls back to a default picture.
    const equipped = (kind: CosmeticItemResponse['kind']) =>
      owned.find((item) => item.kind === kind)
    // The user's own picture joins the cosmetics but not `owned`, and the profile's avatar uses
    // the same path, so both show one image. Background users own nothing else.
    return {
      cosmetics: [ownPicture(person, avatar), ...owned],
      isBackgroundUser: person.isBackgroundUser ?? false,
      profile: {
        id: idOf(person),
        username,
        name,
        avatar,
        bio,
        avatar_frame: equipped('frame')?.url ?? null,
        name_color: equipped('name_color')?.appearance ?? null,
        badges: isAdmin ? ['admin'] : [],
        email: `${username}@vantik.example`,
        cover: equipped('cover')?.url ?? '/profile-cosmetics/cover.png',
        is_admin: isAdmin,
        coin_balance: person.coins,
        is_private: person.isPrivate ?? false,
        episode_notifications_enabled: true,
        created_at: new Date(now - person.accountAgeDays * day).toISOString(),
        linked_accounts: [
          {
            provider: 'google',
            provider_id: String(108_000 + person.number),
            provider_email: `${username}@vantik.example`,
            provider_name: name,
          },
        ],
      },
    }
  })
}

/** The user's own avatar, which the shop doesn't sell. */
function ownPicture(person: Person, url: string): CosmeticItemResponse {
  // Differs from the user's id only at the end of the first group, 4f instead of 4e, so it's
  // unique per person without a number of its own.
  return {
    id: idOf(person).replace('7d0f3c4e', '7d0f3c4f'),
    kind: 'avatar',
    name: 'Моя аватарка',
    url,
    rarity: null,
    price_coins: null,
    appearance: null,
  }
}

/*
 * Gives each viewer a library and custom lists picked from the catalog by taste. `seedLibraries`
 * finds the viewer's profile, `entriesOf` fills the statuses, and `closest` ranks titles for both
 * the statuses and the lists. Nothing is random: ids, reactions and dates follow from the viewer's
 * position, the title's id and its place in the ranking, so the same input gives the same
 * libraries.
 */
import type {
  CustomListEntryResponse,
  CustomListResponse,
} from '@/shared/contracts/custom-lists.contract'
import type { AnimeListEntryResponse, AnimeListStatus } from '@/shared/contracts/library.contract'
import type { SeededTitle } from './catalog/catalog'
import { seedPeople } from './people'

/** The titles' own data is added when the library is read. */
interface SeededLibrary {
  /** User id. */
  owner: string
  entries: Omit<AnimeListEntryResponse, 'anime'>[]
  lists: (CustomListResponse & { entries: Omit<CustomListEntryResponse, 'anime'>[] })[]
}

/** Genres, themes, and patterns for the description. */
type Interests = (string | RegExp)[]

/**
 * What to pick for one user. `counts` and `titles` are upper limits, since only titles that match
 * an interest are taken.
 */
interface Viewer {
  username: string
  likes: Interests
  counts: Partial<Record<AnimeListStatus, number>>
  lists: { name: string; titles: number; about: Interests }[]
}

/**
 * The position in this array goes into ids and reactions, so new viewers belong at the end. The
 * patterns guard short words with lookarounds, as \b doesn't know Cyrillic letters: «кит» matches,
 * «китай» doesn't.
 */
const viewers: Viewer[] = [
  {
    username: 'mika',
    likes: ['Mystery', 'Supernatural', 'Drama', 'youkai'],
    counts: { watched: 86, watching: 11, planned: 31, skipped: 4 },
    lists: [
      { name: 'Дождь в кадре', titles: 112, about: [/дожд|лив(?:ень|нем)|зонт|гроз/i, 'Drama'] },
      {
        name: 'Смотреть с мамой, когда приедет в августе и опять скажет, что это мультики',
        titles: 7,
        about: ['Slice of Life', 'food'],
      },
      { name: 'Новогодняя ночь', titles: 0, about: [] },
    ],
  },
  {
    username: 'sova',
    likes: ['Sci-Fi', 'Thriller', 'Action', 'Mystery'],
    counts: { watched: 140, watching: 16, planned: 22, skipped: 9 },
    lists: [
      { name: 'Ночной эфир', titles: 24, about: [/ноч|полноч/i] },
      { name: 'Проверить субтитры', titles: 5, about: ['samurai', 'war'] },
    ],
  },
  {
    username: 'rin_s',
    likes: ['Romance', 'Drama', 'Music'],
    counts: { watched: 74, watching: 9, planned: 40 },
    lists: [
      { name: 'Плакать строго по выходным', titles: 18, about: ['Drama', 'Romance'] },
      { name: 'Титры не проматывать', titles: 12, about: ['Music', 'idols'] },
    ],
  },
  {
    username: 'oleg_kometa',
    likes: ['Comedy', 'Sci-Fi', 'mafia'],
    counts: { watched: 52, watching: 6, planned: 12, skipped: 20 },
    lists: [
      {
        name: 'Это всё про налоги',
        titles: 9,
        about: [/налог|бухгалт|ипотек|долги|казн[ауеы](?![а-яё])|(?<![а-яё])чеки?(?![а-яё])/i],
      },
    ],
  },
  {
    username: 'chai_posle_polunochi',
    likes: ['Horror', 'Psychological', 'Supernatural', 'Thriller', 'Mystery'],
    counts: { watched: 118, watching: 14, planned: 60 },
    lists: [{ name: 'Успею до рассвета', titles: 16, about: ['Psychological', 'Horror'] }],
  },
  {
    username: 'tasya_m',
    likes: ['Fantasy', 'Action', 'samurai'],
    counts: { watched: 23, watching: 5, planned: 19 },
    lists: [{ name: 'Красиво падает ткань', titles: 9, about: ['samurai', 'magic', 'Drama'] }],
  },
  {
    username: 'lev_v_teni',
    likes: ['Horror', 'Thriller', 'demons'],
    counts: { watched: 41, watching: 7, planned: 8, skipped: 3 },
    lists: [{ name: 'Страшное, но красивое', titles: 13, about: ['Horror', 'Supernatural'] }],
  },
  {
    username: 'nika',
    likes: ['Slice of Life', 'Romance', 'school'],
    counts: { watched: 30, watching: 4, planned: 90 },
    lists: [
      {
        name: 'Аниме, которые я посмотрю сразу после диплома, честное слово',
        titles: 64,
        about: ['Slice of Life', 'Comedy', 'Fantasy'],
      },
    ],
  },
  {
    username: 'g_polozov',
    likes: ['Adventure', 'Fantasy', 'pirates'],
    counts: { watched: 37, watching: 3, planned: 5 },
    lists: [
      {
        name: 'Киты, рыбы и другие соседи',
        titles: 11,
        about: [/(?<![а-яё])кит(?:а|у|ом|е|ы)?(?![а-яё])|рыб|прилив/i],
      },
    ],
  },
  {
    username: 'yura_ok',
    likes: ['Sports', 'Mecha', 'Comedy'],
    counts: { watched: 64, watching: 2 },
    lists: [{ name: 'Норм', titles: 20, about: ['Sports', 'Mecha'] }],
  },
  {
    username: 'aya_aya',
    likes: ['Slice of Life', 'Comedy', 'Fantasy'],
    counts: { watched: 9, watching: 3, planned: 15 },
    lists: [
      {
        name: 'Кошка есть, всё хорошо',
        titles: 8,
        about: [/кошк|(?<![а-яё])кот(?:а|у|ом|е|ы)?(?![а-яё])/i],
      },
    ],
  },
]

/** A title that no longer exists in the catalog, but still is in a list. */
const unavailableTitle = 20431

export function seedLibraries(now: number, catalog: SeededTitle[]): SeededLibrary[] {
  const people = new Map(seedPeople(now).map(({ profile }) => [profile.username, profile]))
  return viewers.flatMap((viewer, index) => {
    const person = people.get(viewer.username)
    // A skipped viewer still uses up an index, so the ids of the others don't move.
    if (!person) return []
    const since = Date.parse(person.created_at)
    /** A time between the user's registration and now, given as a fraction. */
    const dateAt = (part: number) => new Date(since + part * (now - since)).toISOString()
    return {
      owner: person.id,
      entries: entriesOf(viewer, index, catalog, dateAt),
      lists: viewer.lists.map(({ name, titles, about }, place) => {
        // Hundreds stand for the viewer, the rest for the list: mika has 100 to 102, sova 200 and
        // 201.
        const number = (index + 1) * 100 + place
        const titleIds = closest(catalog, about, titles).map(({ summary }) => summary.id)
        // Number 100 is mika's first list. Its fourth title gives way to the unavailable one
        // before the entries are built, so that id gets an entry like the others.
        if (number === 100) titleIds[3] = unavailableTitle
        // Lists and their entries share a kind but not a range: list 100 has number 100, its entry
        // for title 20431 has 10 020 431. Title ids must stay below 100 000 for neighbouring lists
        // to remain apart. Entries are dated from 0.9 of the account's life back towards 0.2, when
        // the list was created; with 7 titles the last one gets 0.9 - 0.6 = 0.3.
        return {
          id: seededId('1157', number),
          user_id: person.id,
          name,
          created_at: dateAt(0.2),
          updated_at: dateAt(0.9),
          entries: titleIds.map((anilist_id, order) => ({
            id: seededId('1157', number * 100_000 + anilist_id),
            anilist_id,
            added_at: dateAt(0.9 - (0.7 * order) / titleIds.length),
          })),
        }
      }),
    }
  })
}

function entriesOf(
  { likes, counts }: Viewer,
  viewer: number,
  catalog: SeededTitle[],
  dateAt: (part: number) => string,
): SeededLibrary['entries'] {
  // Shared by the passes below, so a title gets at most one status.
  const taken = new Set<SeededTitle>()
  // The order of the keys is the order of the passes: `watching` and `watched` choose first,
  // `planned` and `skipped` from what remains. Reversing a copy leaves the catalog untouched and
  // only affects titles that tie in both score and popularity, because the sort in `closest` is
  // stable.
  const titlesByStatus = {
    watching: catalog.filter(({ summary }) => summary.status === 'RELEASING'),
    watched: catalog.filter(({ summary }) => summary.status === 'FINISHED'),
    planned: catalog,
    skipped: [...catalog].reverse(),
  }
  return (Object.keys(titlesByStatus) as AnimeListStatus[]).flatMap((status) => {
    const available = titlesByStatus[status].filter((title) => !taken.has(title))
    const chosen = closest(available, likes, counts[status] ?? 0)
    for (const title of chosen) taken.add(title)
    return chosen.map(({ summary: { id } }, order) => {
      // Spreads the additions evenly without touching either end: four titles get 0.8, 0.6, 0.4
      // and 0.2. The best match is the newest, and its update falls halfway between the addition
      // and now.
      const added = 1 - (order + 1) / (chosen.length + 1)
      // A repeatable number from 0 to 19: title 120 for mika gives 840 % 20 = 0, a like. Eight
      // values of the twenty mean a like, one a dislike and the rest no reaction.
      const mood = (id * 7 + viewer * 3) % 20
      const seen = status === 'watched' || status === 'watching'
      return {
        id: seededId('e117', (viewer + 1) * 100_000 + id),
        anilist_id: id,
        status,
        reaction: !seen ? null : mood < 8 ? 'like' : mood === 8 ? 'dislike' : null,
        created_at: dateAt(added),
        updated_at: dateAt(added + (1 - added) / 2),
      }
    })
  })
}

/** Titles that match most of the interests, popular ones first. */
function closest(catalog: SeededTitle[], interests: Interests, count: number): SeededTitle[] {
  // Titles without a match are dropped rather than used as filler, so the result can be shorter
  // than `count`, and empty interests give an empty list.
  return catalog
    .map((title) => ({ title, score: matchScore(title, interests) }))
    .filter(({ score }) => score > 0)
    .sort((one, other) => other.score - one.score || other.title.popularity - one.title.popularity)
    .slice(0, count)
    .map(({ title }) => title)
}

function matchScore({ summary, themes }: SeededTitle, interests: Interests): number {
  const labels: string[] = [...summary.genres, ...themes]
  const text = `${summary.title} ${summary.synopsis}`
  // A string has to equal a genre or theme exactly, case included, for one point; a pattern found
  // in the title or synopsis brings three. For «Дождь в кадре» a rainy drama scores 4 and a dry
  // one 1. Patterns must not have the `g` flag, with which `test` remembers its position from one
  // title to the next.
  return interests.reduce((score, interest) => {
    if (typeof interest === 'string') return score + (labels.includes(interest) ? 1 : 0)
    return score + (interest.test(text) ? 3 : 0)
  }, 0)
}

/**
 * `kind` has to be four hexadecimal digits to complete the first group of the UUID.
 */
function seededId(kind: string, number: number): string {
  return `5eed${kind}-0000-4000-8000-${String(number).padStart(12, '0')}`
}

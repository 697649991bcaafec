/*
 * Turns a hand-written table of streamers into drafts with links, a photo and an archive of
 * watched titles. `archivesOf` fixes the owner and returns a function that builds one archive, and
 * `addresses` gives each of its recordings a URL. `seedStreamers` passes the catalog's title ids
 * to each row's `watched`; one row picks its titles from them, and the others name theirs
 * directly.
 */
import type {
  StreamerArchiveDraft,
  StreamerDraft,
} from '@/shared/contracts/streamer-drafts.contract'
import type { StreamerLinkKind } from '@/shared/contracts/streamers.contract'

interface SeededStreamer {
  name: string
  /** Also the streamer's handle in links. */
  picture: string
  links: StreamerLinkKind[]
  /**
   * A function, because a row may depend on the ids given to `seedStreamers`. It runs on each
   * call, so the drafts get new archive objects.
   */
  watched: (titles: readonly number[]) => StreamerArchiveDraft[]
}

type Status = StreamerArchiveDraft['status']
type Service = 'disk' | 'youtube' | 'telegram' | 'boosty'
type Recording = readonly [service: Service, label: string | null]

/** Well-formed URLs that lead nowhere. */
const addresses: Readonly<Record<Service, (owner: string, number: number) => string>> = {
  disk: (owner, number) => `https://disk.yandex.ru/d/vantik-${owner}/records/${number}.mp4`,
  // The number is cut or padded to five digits, which gives the eleven characters of a YouTube
  // video id: 10204 stays whole, 114501 becomes 14501. The owner isn't part of it.
  youtube: (_, number) =>
    `https://www.youtube.com/watch?v=vantik${String(number).padStart(5, '0').slice(-5)}`,
  telegram: (owner, number) => `https://t.me/vantik_${owner}/${number}`,
  // Padding to twelve digits fills the last group of a UUID: 10205 becomes 000000010205.
  boosty: (owner, number) =>
    `https://boosty.to/vantik_${owner}/posts/7d0f3c4e-0000-4000-8000-${String(number).padStart(12, '0')}`,
}

/**
 * Recordings are numbered from the title's id times 100, starting at 1, so title 102 has 10201,
 * 10202 and so on. Titles of one owner don't overlap up to 100 recordings each. Without
 * `recordings` the archive has an empty list.
 */
const archivesOf =
  (owner: string) =>
  (
    anime_id: number,
    status: Status,
    rating: number | null,
    recordings: readonly Recording[] = [],
  ): StreamerArchiveDraft => ({
    anime_id,
    status,
    rating,
    recordings: recordings.map(([service, label], index) => ({
      url: addresses[service](owner, anime_id * 100 + index + 1),
      label,
    })),
  })

/** A recording for each episode. */
const episodes = (count: number, service: Service = 'disk'): Recording[] =>
  Array.from({ length: count }, (_, index) => [service, `Серия ${index + 1}`])

/**
 * The owner becomes part of most recording URLs and equals the `picture` of the row that uses it.
 */
const sova = archivesOf('sova')
const grisha = archivesOf('grisha')
const nika = archivesOf('nika')
const yura = archivesOf('yura')

const streamers: readonly SeededStreamer[] = [
  {
    name: 'Сова смотрит',
    picture: 'sova',
    links: ['archive', 'telegram', 'boosty', 'twitch'],
    // Includes the unusual cases: a recording without a label, a rating of 0, and a title with
    // neither status, rating nor recordings.
    watched: () => [
      sova(102, 'watching', 9, [
        ['disk', 'Серии 1–3, смотрим впервые'],
        ['disk', 'Серии 4–5 и спор о колоколе'],
        ['disk', null],
        ['youtube', 'Серия 8, запись со второй камеры: на первой полтора часа видно только чайник'],
        ['boosty', 'Серия 9 с чатом'],
        ['telegram', 'Финал, камера упала'],
      ]),
      sova(139, 'completed', 10, episodes(11)),
      sova(135, 'dropped', 7.5, episodes(3, 'youtube')),
      sova(146, 'completed', 8, [['disk', 'Весь сериал за ночь, без перерывов и без надежды']]),
      sova(604, 'watching', 0, episodes(6)),
      sova(101, null, null),
      sova(145, 'completed', 8.5, episodes(21)),
      sova(125, 'completed', 9, episodes(12, 'boosty')),
      sova(106, 'watching', null, episodes(5, 'telegram')),
      sova(132, 'completed', 6, episodes(24)),
      sova(1145, 'watching', 7, episodes(2)),
    ],
  },
  {
    name: 'Гриша и тапки',
    picture: 'grisha',
    links: ['twitch', 'youtube', 'telegram'],
    watched: () => [
      grisha(138, 'completed', 10, [
        ['youtube', 'Август первый'],
        ['youtube', 'Август второй. Тапки намокли'],
        ['youtube', 'Август третий, плачу раньше титров'],
      ]),
      grisha(154, 'completed', 9.5, [['youtube', null]]),
      grisha(401, 'watching', 8, episodes(7, 'youtube')),
      grisha(207, 'watching', null, episodes(4, 'youtube')),
    ],
  },
  {
    name: 'ника_не_спит',
    picture: 'nika',
    links: ['boosty', 'telegram'],
    watched: () => [
      nika(510, 'watching', 8, episodes(9, 'boosty')),
      nika(119, 'completed', 7, episodes(12, 'telegram')),
      nika(204, 'dropped', 5.5, [['boosty', 'Серия 1. Уснула. Это комплимент']]),
    ],
  },
  {
    name: 'Дэн',
    picture: 'den',
    links: ['twitch'],
    watched: () => [archivesOf('den')(111, 'watching', null)],
  },
  {
    name: 'Юра читает титры до самого конца, даже если там реклама',
    picture: 'yura',
    links: ['telegram', 'boosty', 'twitch', 'youtube', 'archive'],
    // Takes the titles at positions 0, 3, 6 and so on. The second `index` counts the titles that
    // are left, so position 6 has index 2 below.
    watched: (titles) =>
      titles
        .filter((_, index) => index % 3 === 0)
        .map((id, index) => {
          // The index stays within 0 to 3, so a status is always found; `?? null` below just
          // satisfies the type.
          const status = (['completed', 'completed', 'watching', 'dropped'] as const)[index % 4]
          // Each fifth title is unrated. As 7 divides 21, the others get 0, 3.5 or 7: index 2
          // gives 14 / 2 = 7, index 3 gives 0.
          const rating = index % 5 === 0 ? null : ((index * 7) % 21) / 2
          // Between 0 and 12 recordings: index 1 has 5, index 3 has 15 % 13 = 2, and index 13 has
          // none again.
          return yura(id, status ?? null, rating, episodes((index * 5) % 13))
        }),
  },
  {
    name: 'Мармелад',
    picture: 'kira',
    links: [],
    watched: () => [archivesOf('kira')(148, 'completed', 9, episodes(12))],
  },
  { name: 'кот у монитора', picture: 'aya', links: ['youtube'], watched: () => [] },
  {
    name: 'Лев',
    picture: 'lev',
    links: ['telegram', 'twitch'],
    watched: () => [
      archivesOf('lev')(135, 'completed', 9, episodes(12)),
      archivesOf('lev')(137, 'watching', 8, episodes(5)),
    ],
  },
]

/**
 * The order of `titles` matters, since one streamer's archive is chosen by position.
 */
export function seedStreamers(titles: readonly number[]): StreamerDraft[] {
  return streamers.map(({ name, picture, links, watched }) => ({
    name,
    photo_url: `/streamer-photos/${picture}.webp`,
    links: links.map((kind) => ({ kind, url: `https://${kind}.example/${picture}` })),
    archives: watched(titles),
  }))
}

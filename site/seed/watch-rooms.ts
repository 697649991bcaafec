/**
 * Describes watch rooms as plain data, together with the lines that hosts and bots say when
 * someone joins. A transcript has one message per line: the minutes, a username without spaces,
 * and the rest as text, so `14 nika …` was written by nika 14 minutes ago. Messages run from
 * oldest to newest, and their writers are members of the room. Most transcripts are indented
 * blocks with a blank start and end, but one is a single line, so a reader of them has to cope
 * with both.
 */
export interface SeededRoom {
  /** Set if other seed data links to the room. */
  id?: string
  /**
   * A username. It stays set when `isHostOffline` is true, as in aya_aya's room.
   */
  host: string
  /** The host has left, the others stayed. */
  isHostOffline?: true
  /**
   * Usernames without the host. Members who aren't connected are listed in `offlineGuests`
   * instead, as mika is in oleg_kometa's room.
   */
  guests: string[]
  /** Members who aren't connected. */
  offlineGuests?: string[]
  /**
   * Needed even while `episode` is null: aya_aya's room has title 332 but no episode yet.
   */
  animeId: number
  /** Null if none is selected yet. */
  episode: number | null
  /**
   * A paused room keeps its episode: nika's has stopped at episode 3. The room without an episode
   * isn't playing either.
   */
  isPlaying: boolean
  /** Minutes ago, username and text. */
  transcript: string
}

/** The room of the seeded mention notification. */
export const roomOnFloorZero = '5b1d6c20-0000-4000-8000-000000000120'

/** Oldest first. */
export const watchRoomSeeds: SeededRoom[] = [
  {
    host: 'nika',
    guests: ['den_2000', 'yura_ok'],
    animeId: 135,
    episode: 3,
    isPlaying: false,
    transcript: `
    14 nika Пауза, у меня кто-то ходит по коридору
    13 den_2000 это сосед
    13 nika Я живу в коридоре 4-Б
    9 yura_ok Ок
    `,
  },
  {
    host: 'aya_aya',
    isHostOffline: true,
    guests: ['kostya_k'],
    animeId: 332,
    episode: null,
    isPlaying: false,
    transcript: `
    31 aya_aya Я проверю, что там с кошкой, и вернусь
    6 kostya_k Выбирайте серию, я ничего не решаю
    `,
  },
  {
    id: roomOnFloorZero,
    host: 'lev_v_teni',
    guests: ['olya_kadr'],
    animeId: 120,
    episode: 5,
    isPlaying: true,
    transcript: `
    1500 lev_v_teni @mika, мы начинаем «Нулевой этаж». Свет включён
    22 olya_kadr Он опять нажал ту кнопку
    21 lev_v_teni Я закрыл глаза, расскажите словами
    20 olya_kadr Лифт. Темно. Сестра
    20 lev_v_teni Спасибо, стало хуже
    `,
  },
  {
    host: 'oleg_kometa',
    guests: ['g_polozov', 'vera_sever', 'roma_opening', 'marusya_4'],
    offlineGuests: ['mika'],
    animeId: 139,
    episode: 1,
    isPlaying: false,
    transcript: `
    41 oleg_kometa Снег у них, между прочим, не облагается
    40 marusya_4 Олег
    38 g_polozov Я уже плачу. Это титры?
    37 roma_opening Титры. Не мотать!
    12 oleg_kometa Ждём @mika, без неё не продолжаем
    `,
  },
  {
    host: 'chai_posle_polunochi',
    guests: ['pled_i_chai', 'gleb_g', 'artur_a', 'zhenya_dozhd', 'ramen_v_tri'],
    animeId: 121,
    episode: 2,
    isPlaying: true,
    transcript: '3 chai_posle_polunochi доброе утро, мы на балансе драконьей пещеры',
  },
  {
    host: 'rin_s',
    guests: ['tasya_m', 'sova', 'stepan_titr'],
    animeId: 101,
    episode: 7,
    isPlaying: true,
    transcript: `
    18 rin_s Все на месте? Начинаем седьмую
    18 tasya_m Чай налит
    16 stepan_titr Напоминаю: не выключаем после титров
    11 tasya_m Смотрите, как у неё мокнет рукав. Это три недели чьей-то жизни
    9 rin_s СТОП. Отмотайте на десять секунд
    8 sova Отмотала. Там чайка
    7 rin_s Это не чайка
    `,
  },
]

/** How the host greets a viewer who joins. */
export const welcomeMessages = [
  'Привет! Ты как раз вовремя, ничего ещё не взорвалось',
  'О, нас прибыло. Садись, где видно',
  'Привет! Пауза общая: нажмёшь ты, остановимся все',
  'Заходи! Если отстанешь, мы подождём',
] as const

/** How a bot greets the host when it joins. */
export const greetings = [
  'Привет! Можно к тебе? Я с чаем',
  'Я только на одну серию. На две. Привет!',
  'Чья-то комната! Не пройду мимо. Что смотрим?',
] as const

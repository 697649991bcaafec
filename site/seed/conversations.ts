/*
 * Turns short chat transcripts into direct messages between seeded people. Each transcript line
 * carries its age, direction and text; a second, generated conversation asks the same few
 * questions about every title passed in. Both go through `createMessage`, which turns ages into
 * timestamps and handles into person ids, and are then merged and sorted by time.
 */
import { personId } from './people'

export interface DirectMessage {
  /**
   * Random, so it differs on every call of `seedConversations`; nothing can refer to a message by
   * a fixed id.
   */
  id: string
  from: string
  to: string
  body: string
  /**
   * False just for lines marked "!". Since that mark also means the other person wrote the
   * message, messages by the first user are always read.
   */
  is_read: boolean
  created_at: string
}

/**
 * Minutes ago, sender and text. ">" is sent by the first user, "<" by the other one, "!" by the other one and unread.
 */
const conversations: [first: string, other: string, text: string][] = [
  [
    'mika',
    'rin_s',
    `
    1365 < Ты досмотрела шестую?
    1364 < Там в конце маяк гаснет, и я до сих пор не понимаю, кто его выключил
    1353 > Досмотрела. И пересмотрела
    1353 > Смотри на руки смотрителя в сцене с чаем. Он уже знает
    22 < Так. Я остановила на 14:20. У него на рукаве соль
    22 < То есть он ТУДА УЖЕ ХОДИЛ
    21 < Седьмую смотрим вместе, без меня не включай
    15 > Комната в 20:30. Приведи Олега, он опять скажет, что это всё метафора налогов
    14 < Уже пишет тезисы
    `,
  ],
  [
    'mika',
    'oleg_kometa',
    `
    2950 < Кит из «Кометы над шестым корпусом» — это, конечно, НДС
    2944 > Олег, это кит
    2943 < Именно. Возвращается раз в квартал
    66 > Досмотрел седьмую?
    62 ! Досмотрел. Теперь не сплю
    61 ! Смотри: ворота стоят в воде
    61 ! Кто ставит ворота в воде? Тот, кто берёт за вход
    60 ! Это всё метафора налогов. Смотри, отлив — это возврат
    `,
  ],
  [
    'mika',
    'tasya_m',
    `
    4400 > Тася, ткань в опенинге «Третьей зарубки» твоя?
    4391 < Рукав мой. За плащ отвечал человек, который теперь разводит пчёл
    4390 < Говорит, пчёлы хотя бы не просят правок
    145 ! Скинула раскадровку, глянь, когда будет время
    `,
  ],
  [
    'mika',
    'lev_v_teni',
    `
    370 < В субботу «Нулевой этаж», все серии подряд, при включённом свете
    366 < Свет обсуждению не подлежит
    347 > Договорились, до субботы
    `,
  ],
  [
    'mika',
    'nika',
    `
    3990 > Диплом?
    3985 < Какой диплом
    3984 < А, этот
    3980 < А кто озвучивает смотрителя?
    `,
  ],
  ['mika', 'g_polozov', '5500 < Пересмотрел «Кита». Плакал там же'],
  [
    'mika',
    'sova',
    `
    9100 > Сова, в списке похожих у «Лисьего часа» стоит кулинарное шоу
    9000 < Там тоже лиса. На второй минуте, в окне
    8998 < Но поправила. Спасибо за список!
    `,
  ],
  [
    'mika',
    'yura_ok',
    `
    17300 < Ок?
    17290 > Ок
    `,
  ],
  [
    'mika',
    'dver_na_zamke',
    `
    40300 < Ещё раз расскажешь мне финал, и я закрою дверь
    40295 > Так я же только сказала, что все живы
    40294 < Щёлк
    `,
  ],
  [
    'rin_s',
    'tasya_m',
    `
    2100 < На какой минуте в этот раз?
    2080 > 3:15. Там бабушка складывает зонт
    2079 ! Зонт рисовала я. Извини
    `,
  ],
  ['sova', 'yura_ok', '780 < Субтитры в седьмой отстают на полсекунды. В остальном ок'],
  ['nika', 'g_polozov', '300 ! Ты ведь тоже в «Ките» плакала на трамвае?'],
]

/** Questions and answers about each title, for a long conversation. */
const spoilerComplaints = [
  ['Там есть кошка?', 'Есть. Жива до самых титров'],
  ['А кошка?', 'Рыжая, на крыше. Всё хорошо'],
  ['Кошка в кадре или только мяукает?', 'Только мяукает, зато за троих'],
  ['С кошкой ничего не случится?', 'Уедет в другой город. Вернётся в девятой серии'],
  ['Проверь конец, я боюсь', 'Проверила. Спит на батарее'],
] as const

const minute = 60_000

/** All direct messages, oldest first. */
export function seedConversations(now: number, titles: readonly string[]): DirectMessage[] {
  // `now` is the single reference for all ages, so the gaps between messages stay the same
  // whenever the seed runs.
  const createMessage = (
    minutesAgo: number,
    from: string,
    to: string,
    body: string,
    is_read = true,
  ) => ({
    id: crypto.randomUUID(),
    from: personId(from),
    to: personId(to),
    body,
    is_read,
    created_at: new Date(now - minutesAgo * minute).toISOString(),
  })
  // The outer `trim` removes the line breaks next to the backticks, which would otherwise become
  // empty messages. One-line conversations pass through the same steps.
  const messages = conversations.flatMap(([first, other, text]) =>
    text
      .trim()
      .split('\n')
      .map((line) => {
        // Splits at single spaces and later joins the rest again, so the text keeps its own
        // spaces. "62 ! Досмотрел. Теперь не сплю" gives the age "62", the mark "!" and four
        // words.
        const [minutesAgo = '', direction = '', ...words] = line.trim().split(' ')
        // Everything but ">" counts as coming from the other person, so a mistyped mark wouldn't
        // fail but turn the message around.
        const [from, to] = direction === '>' ? [first, other] : [other, first]
        return createMessage(Number(minutesAgo), from, to, words.join(' '), direction !== '!')
      }),
  )
  const reports = titles.flatMap((title, index) => {
    // The remainder repeats the five pairs in turn: the sixth title gets the first pair again.
    const [question, answer] =
      spoilerComplaints[index % spoilerComplaints.length] ?? spoilerComplaints[0]
    // Titles passed first are the oldest. With three titles the ages are 11,019, 10,846 and 10,673
    // minutes. The 173 minutes between them leave room for the three messages of a title, which
    // span 7.
    const minutesAgo = 10_500 + (titles.length - index) * 173
    return [
      createMessage(minutesAgo, 'aya_aya', 'mika', `«${title}»`),
      createMessage(minutesAgo - 1, 'aya_aya', 'mika', question),
      createMessage(minutesAgo - 7, 'mika', 'aya_aya', answer),
    ]
  })
  // ISO timestamps in UTC have a fixed layout, so comparing them as strings orders them by time.
  return [...reports, ...messages].sort((one, other) =>
    one.created_at < other.created_at ? -1 : 1,
  )
}

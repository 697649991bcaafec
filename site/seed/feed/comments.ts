/** A comment on a post, with its replies in chronological order. */
export interface SeededComment extends SeededReply {
  /**
   * Replies go one level deep, since a reply has no `replies` of its own; an answer to a reply
   * stays in this same list and points to it with `to`. Those indexes count from zero within the
   * list of one comment, so inserting or removing a reply in the middle redirects later answers.
   * Under the comment about wet water in `gate`, the sixth reply has `to: 4` and answers the
   * fifth, by `mika`. Add new replies at the end, which also keeps them in chronological order.
   */
  replies?: SeededReply[]
}

/**
 * Holds what comments and replies have in common. `SeededComment` inherits `to` as well, but it
 * has a meaning just for replies, and no top-level comment sets it. The `satisfies` at the end
 * checks every thread against these types while keeping the thread names as exact keys, so a
 * misspelt thread name is a compile error where it is used.
 */
interface SeededReply {
  /**
   * A handle such as `rin_s`, in the same form that the conversations and the activity feed pass
   * to `personId`. The type is a plain string, so the compiler doesn't notice a misspelt one.
   * Deleted entries keep their author and their place: `den_2000` has a deleted comment in `gate`
   * with three replies under it, and a deleted reply that `yura_ok` answers with `to: 2`. Dropping
   * such an entry instead of setting its text to null would lose its replies or shift the indexes.
   */
  by: string
  /** Null if deleted. */
  text: string | null
  /**
   * A bare total that doesn't say who liked the entry. It is left out where there is nothing to
   * count, as in both deleted entries, so code that reads it has to handle `undefined`.
   */
  likes?: number
  /** Index of the reply that this one answers. By default it answers the comment. */
  to?: number
}

/** Comments by post, oldest first. */
export const commentThreads = {
  silence: [
    {
      by: 'lev_v_teni',
      text: 'Я смотрел со звуком и с закрытыми глазами. Маску тоже видно.',
      likes: 7,
    },
    {
      by: 'oleg_kometa',
      text: 'А час между ударами они в табель как записывают?',
      likes: 15,
      replies: [
        { by: 'rin_s', text: 'Олег. Это про память и имя.', likes: 4 },
        { by: 'oleg_kometa', text: 'Вот именно. На чьё имя табель?', to: 0, likes: 11 },
      ],
    },
    { by: 'aya_aya', text: 'Лиса считается за кошку? Мне для списка.', likes: 9 },
  ],
  gate: [
    { by: 'aya_aya', text: 'Можно поставить на обои?' },
    {
      by: 'den_2000',
      text: null,
      replies: [
        { by: 'tasya_m', text: 'Не надо так про смотрителя, он старался.' },
        { by: 'lev_v_teni', text: 'А что там было?', to: 0 },
        { by: 'tasya_m', text: 'Уже не важно, человек извинился.', to: 1, likes: 3 },
      ],
    },
    {
      by: 'rin_s',
      text: 'Вода мокрая. Лучший комплимент, который я знаю.',
      likes: 12,
      replies: [
        { by: 'oleg_kometa', text: 'Вода там не вода.', likes: 5 },
        { by: 'g_polozov', text: 'А зонт там зонт?', to: 0, likes: 2 },
        { by: 'den_2000', text: null, to: 1 },
        {
          by: 'yura_ok',
          text: 'Согласен с предыдущим оратором, хоть его и не видно.',
          to: 2,
          likes: 8,
        },
        { by: 'mika', text: 'Это не зонт, это второй маяк.', to: 1, likes: 6 },
        { by: 'g_polozov', text: 'Тогда я пересматриваю с начала.', to: 4 },
        {
          by: 'tasya_m',
          text: 'Там три слоя ряби, и верхний рисовали на стекле. Я узнавала.',
          likes: 9,
        },
      ],
    },
  ],
  fine: [
    { by: 'g_polozov', text: 'Юра, ты час печатал?', likes: 19 },
    { by: 'yura_ok', text: 'Да.', likes: 24 },
  ],
  taxes: [
    { by: 'mika', text: 'А «Рыцарь отпуска не берёт»? Там есть трудовой кодекс.', likes: 8 },
    { by: 'nika', text: 'Можно сослаться на вас в третьей главе?', likes: 31 },
    { by: 'g_polozov', text: 'Кит ничего не платит, он над городом.', likes: 17 },
    {
      by: 'oleg_kometa',
      text: 'Над городом тоже город. Смотрите кадастр.',
      likes: 40,
      replies: [{ by: 'g_polozov', text: 'Не трогайте кита.', likes: 22 }],
    },
    { by: 'sova', text: 'Закрепила бы, но у нас нет кнопки.', likes: 5 },
    { by: 'lev_v_teni', text: 'Самый страшный список на сайте.', likes: 29 },
    {
      by: 'tasya_m',
      text: 'Счёт-фактуру в пятой серии рисовали с натуры. Там даже печать смазана как надо.',
    },
    { by: 'aya_aya', text: 'Кошку можно провести как представительские расходы?', likes: 12 },
    { by: 'oleg_kometa', text: 'Кошку можно всё.', likes: 53 },
    { by: 'rin_s', text: 'Я заплакала на слове «вычет».', likes: 14 },
    { by: 'yura_ok', text: 'Ок.', likes: 6 },
    {
      by: 'chai_posle_polunochi',
      text: 'Досмотрел всё за ночь. Где подать декларацию?',
      likes: 10,
    },
    {
      by: 'nika',
      text: 'Руководитель спросил, кто такой Кэйта и почему у него индекс Хирша.',
      likes: 37,
    },
  ],
  cloak: [
    { by: 'mika', text: 'Тася, ты хотя бы моргала?', likes: 6 },
    { by: 'tasya_m', text: 'Через кадр.', likes: 13 },
  ],
  cat: [
    { by: 'nika', text: 'Спасибо, добавила в список. После диплома обязательно.', likes: 3 },
    { by: 'mika', text: 'Кот с проездным умнее половины моих знакомых.', likes: 9 },
  ],
  corridor: [
    { by: 'aya_aya', text: 'Мама права.', likes: 21 },
    { by: 'rin_s', text: 'Передай маме, что четвёртый заплакал бы первым.', likes: 4 },
  ],
  floor: [{ by: 'rin_s', text: 'Сколько раз ты нажал кнопку?', likes: 2 }],
  thesis: [
    { by: 'g_polozov', text: 'Актуальность темы раскрыта: автомат горит.', likes: 18 },
    {
      by: 'oleg_kometa',
      text: 'Объект исследования: кофе. Предмет исследования: сдача.',
      likes: 25,
    },
  ],
  whale: [
    { by: 'rin_s', text: 'Я на вступительных титрах. Какая колонка?', likes: 16 },
    {
      by: 'g_polozov',
      text: 'Колонка «Не дождалась кита», вы там пока одна.',
      likes: 20,
      replies: [{ by: 'nika', text: 'Уже не одна.', likes: 7 }],
    },
  ],
  umbrella: [{ by: 'tasya_m', text: 'Я могу, только буду смотреть на рукава.', likes: 3 }],
  tea: [
    { by: 'rin_s', text: 'Я пришла за чаем и теперь не могу говорить.', likes: 34 },
    { by: 'mika', text: 'Скол на чайнике. Я думала, это грязь на экране. Господи.', likes: 28 },
    { by: 'yura_ok', text: 'Дед хороший.', likes: 61 },
  ],
  welcome: [
    { by: 'sova', text: 'Добро пожаловать! Начните с «Ведьмы с десятого трамвая».', likes: 11 },
    { by: 'mika', text: 'Привет! С кошкой всё хорошо, проверяли всем сайтом.', likes: 8 },
  ],
} satisfies Record<string, SeededComment[]>

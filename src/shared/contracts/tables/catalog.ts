/** Page sizes of the catalogue. Server rendering uses the same. */
export const catalogPageLimits = {
  gridPageSize: 24,
  listPageSize: 20,
  homeTrendingLimit: 20,
  homeTopLimit: 20,
  homeNewAnimeLimit: 12,
  homeEpisodeLimit: 120,
  episodePageLimit: 120,
  episodeDayCount: 8,
} as const

/** Every genre that a title can have. Only some have a page. */
const genreMetadata = [
  { value: 'Action', label: 'Экшен', browse: true },
  { value: 'Adventure', label: 'Приключения', browse: true },
  { value: 'Comedy', label: 'Комедия', browse: true },
  { value: 'Drama', label: 'Драма', browse: true },
  { value: 'Ecchi', label: 'Этти', browse: true },
  { value: 'Fantasy', label: 'Фэнтези', browse: true },
  { value: 'Hentai', label: 'Хентай', browse: false },
  { value: 'Horror', label: 'Ужасы', browse: true },
  { value: 'Mahou Shoujo', label: 'Махо-сёдзё', browse: true },
  { value: 'Mecha', label: 'Меха', browse: true },
  { value: 'Music', label: 'Музыка', browse: true },
  { value: 'Mystery', label: 'Детектив', browse: true },
  { value: 'Psychological', label: 'Психология', browse: true },
  { value: 'Romance', label: 'Романтика', browse: true },
  { value: 'Sci-Fi', label: 'Фантастика', browse: true },
  { value: 'Slice of Life', label: 'Повседневность', browse: true },
  { value: 'Sports', label: 'Спорт', browse: true },
  { value: 'Supernatural', label: 'Мистика', browse: true },
  { value: 'Thriller', label: 'Триллер', browse: true },
] as const

/**
 * Takes the entries whose `browse` is literally true and keeps their `value`, so 'Action' belongs
 * to the type and 'Hentai' does not. This depends on `as const` on the list: without it `browse`
 * would widen to boolean, no entry would match, and the type would become never. `genres` below
 * filters on the same flag at run time, so changing one flag updates both the type and the
 * options. The filter keeps the order of the list, and `genreMetadata` still exposes every genre
 * for code that needs a label for a title.
 */
export type BrowsableGenre = Extract<(typeof genreMetadata)[number], { browse: true }>['value']

/** The filters' options. Their labels are shorter than `catalogLabels`, which describe a title. */
export const catalogFilterOptions = {
  defaultPageSize: 20,
  formats: [
    { value: 'TV', label: 'ТВ Сериал' },
    { value: 'TV_SHORT', label: 'Короткометражное ТВ' },
    { value: 'MOVIE', label: 'Фильм' },
    { value: 'ONA', label: 'ONA' },
  ],
  genreMetadata,
  genres: genreMetadata.filter((genre) => genre.browse),
  seasons: [
    { value: 'WINTER', label: 'Зима' },
    { value: 'SPRING', label: 'Весна' },
    { value: 'SUMMER', label: 'Лето' },
    { value: 'FALL', label: 'Осень' },
  ],
  statuses: [
    { value: 'FINISHED', label: 'Вышел' },
    { value: 'RELEASING', label: 'Онгоинг' },
    { value: 'NOT_YET_RELEASED', label: 'Анонс' },
  ],
} as const

/** Themes, years and seasons in URLs and headings. */
export const catalogVocabulary = {
  minYear: 1000,
  maxYear: 9999,
  seasons: [
    {
      value: 'zima',
      season: 'WINTER',
      label: 'Зима',
      genitive: 'зимы',
      adjective: 'зимнего',
      adverb: 'зимой',
    },
    {
      value: 'vesna',
      season: 'SPRING',
      label: 'Весна',
      genitive: 'весны',
      adjective: 'весеннего',
      adverb: 'весной',
    },
    {
      value: 'leto',
      season: 'SUMMER',
      label: 'Лето',
      genitive: 'лета',
      adjective: 'летнего',
      adverb: 'летом',
    },
    {
      value: 'osen',
      season: 'FALL',
      label: 'Осень',
      genitive: 'осени',
      adjective: 'осеннего',
      adverb: 'осенью',
    },
  ],
  themes: [
    { value: 'isekai', label: 'Попаданцы', subject: 'попаданцев' },
    { value: 'reincarnation', label: 'Перерождение', subject: 'перерождение' },
    { value: 'magic', label: 'Магия', subject: 'магию' },
    { value: 'school', label: 'Школа', subject: 'школу' },
    { value: 'super-powers', label: 'Суперспособности', subject: 'суперспособности' },
    { value: 'demons', label: 'Демоны', subject: 'демонов' },
    { value: 'vampires', label: 'Вампиры', subject: 'вампиров' },
    { value: 'games', label: 'Игры и виртуальные миры', subject: 'игры и виртуальные миры' },
    { value: 'martial-arts', label: 'Боевые искусства', subject: 'боевые искусства' },
    { value: 'zombies', label: 'Зомби', subject: 'зомби' },
    { value: 'dragons', label: 'Драконы', subject: 'драконов' },
    { value: 'gods', label: 'Боги', subject: 'богов' },
    { value: 'war', label: 'Война', subject: 'войну' },
    { value: 'dungeons', label: 'Подземелья', subject: 'подземелья' },
    {
      value: 'artificial-intelligence',
      label: 'Искусственный интеллект',
      subject: 'искусственный интеллект',
    },
    { value: 'robots', label: 'Роботы и киборги', subject: 'роботов и киборгов' },
    { value: 'samurai', label: 'Самураи', subject: 'самураев' },
    { value: 'ninja', label: 'Ниндзя', subject: 'ниндзя' },
    { value: 'witches', label: 'Ведьмы', subject: 'ведьм' },
    { value: 'post-apocalypse', label: 'Постапокалипсис', subject: 'постапокалипсис' },
    { value: 'dystopia', label: 'Антиутопия', subject: 'антиутопию' },
    { value: 'cyberpunk', label: 'Киберпанк', subject: 'киберпанк' },
    { value: 'cultivation', label: 'Культивация', subject: 'культивацию' },
    { value: 'space', label: 'Космос', subject: 'космос' },
    { value: 'aliens', label: 'Пришельцы', subject: 'пришельцев' },
    { value: 'time-travel', label: 'Путешествия во времени', subject: 'путешествия во времени' },
    { value: 'survival', label: 'Выживание', subject: 'выживание' },
    { value: 'death-games', label: 'Игры на смерть', subject: 'игры на смерть' },
    { value: 'revenge', label: 'Месть', subject: 'месть' },
    { value: 'idols', label: 'Айдолы', subject: 'айдолов' },
    { value: 'food', label: 'Еда и кулинария', subject: 'еду и кулинарию' },
    { value: 'harem', label: 'Гарем', subject: 'гарем' },
    { value: 'mafia', label: 'Мафия и якудза', subject: 'мафию и якудза' },
    { value: 'assassins', label: 'Наёмные убийцы', subject: 'наёмных убийц' },
    { value: 'pirates', label: 'Пираты', subject: 'пиратов' },
    { value: 'elves', label: 'Эльфы', subject: 'эльфов' },
    { value: 'youkai', label: 'Ёкаи и призраки', subject: 'ёкаев и призраков' },
    { value: 'football', label: 'Футбол', subject: 'футбол' },
    { value: 'baseball', label: 'Бейсбол', subject: 'бейсбол' },
    { value: 'basketball', label: 'Баскетбол', subject: 'баскетбол' },
  ],
} as const

/**
 * The union of the themes' `value` strings, such as 'isekai' or 'time-travel'. It grows when an
 * entry is added to the list, and removing or renaming one breaks the code that still uses the old
 * string. A repeated `value` would not be an error, because a union merges equal members. Each
 * entry also needs a `subject`, the label in lower case and in the accusative, so that it fits
 * inside a sentence: 'Магия' becomes 'магию' and 'Демоны' becomes 'демонов', while 'Космос'
 * changes only its first letter.
 */
export type CatalogThemeValue = (typeof catalogVocabulary.themes)[number]['value']

/** The labels of a title's format, status and so on. */
export const catalogLabels = {
  formats: {
    TV: 'ТВ-сериал',
    TV_SHORT: 'ТВ-короткометражка',
    MOVIE: 'Фильм',
    OVA: 'OVA',
    ONA: 'ONA',
    SPECIAL: 'SPECIAL',
    MUSIC: 'MUSIC',
  },
  relations: {
    ADAPTATION: 'Адаптация',
    ALTERNATIVE: 'Альтернативная версия',
    CHARACTER: 'Общие персонажи',
    COMPILATION: 'Компиляция',
    CONTAINS: 'Содержит',
    OTHER: 'Другое',
    PARENT: 'Оригинал',
    PREQUEL: 'Приквел',
    SAME_UNIVERSE: 'Общая вселенная',
    SEQUEL: 'Сиквел',
    SIDE_STORY: 'Побочная история',
    SOURCE: 'Первоисточник',
    SPIN_OFF: 'Спин-офф',
    SUMMARY: 'Краткое содержание',
  },
  statuses: {
    RELEASING: 'Выходит',
    FINISHED: 'Завершён',
    NOT_YET_RELEASED: 'Анонс',
    HIATUS: 'Приостановлен',
    CANCELLED: 'Отменён',
  },
} as const

/**
 * `windowDays` is read from the page limits, so the schedule and the pages cover the same number
 * of days, currently 8, and a change there reaches both. That read happens when the module loads,
 * so `catalogPageLimits` must stay declared above this constant. `defaultLimit` is a separate
 * number: it equals `episodePageLimit` and `homeEpisodeLimit` today, but changing one of them does
 * not change the others. If any of those page sizes is raised, compare it with `maxLimit`, which
 * now leaves room for twice the default.
 */
export const episodeScheduleLimits = {
  defaultLimit: 120,
  maxLimit: 240,
  windowDays: catalogPageLimits.episodeDayCount,
} as const

/** The widths that the TMDB image service offers, in ascending order. */
export const tmdbImageWidths = {
  tmdbPosterWidths: [92, 154, 185, 342, 500, 780],
  tmdbBackdropWidths: [300, 780, 1280],
} as const

/** The fields that identify a video in a provider's catalogue, and its highest id. */
export const catalogCoordinatesConfig = {
  coordinateIdentityFields: ['release_id', 'season', 'episode'],
  maxCatalogId: 2147483647,
} as const

/*
 * Builds the search and sharing metadata of a title's page from its API data. `animeDetailSeo`
 * works out the display title once and hands it to the builders of the document title, the
 * description and the structured data, so they agree on the name. The texts are assembled from
 * optional pieces: a missing fact turns into an empty or false value and is left out when the
 * pieces are joined.
 */
import type { AnimeFormat } from '@/shared/contracts/anime.contract'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { formatDayMonth } from '@/shared/schedule/episode-dates'
import type { SeoMetadata } from '@/shared/seo/document-head'
import {
  type StructuredData,
  schemaContext,
  webPageStructuredData,
} from '@/shared/seo/structured-data'
import {
  animeDisplayTitle,
  animeFormatLabel,
  animeStatusLabel,
  formatEpisodeCount,
  showsEpisodeCount,
} from '@/shared/ui/anime/anime-labels'
import { genreLabel } from '@/shared/ui/anime/genres'
import { siteUrl } from '@/shared/urls/site-url'

const sentenceLimit = 150

export function animeDetailSeo(
  anime: AnimeDetailResponse,
  timeZone: string | undefined,
): SeoMetadata {
  const displayTitle = animeDisplayTitle(anime)
  const description = animeSeoDescription(anime, displayTitle, timeZone)
  const path = `/anime/${anime.id}`
  return {
    title: animeSeoTitle(anime, displayTitle),
    description,
    indexable: anime.indexable,
    path,
    image: anime.image,
    type: anime.format === 'MOVIE' ? 'video.movie' : 'video.tv_show',
    // A function, because absolute addresses need an origin, which is known only to whoever calls
    // it.
    structuredData: (origin) => {
      const url = siteUrl(path, origin)
      const entityId = `${url}#anime`
      const [page, ...others] = webPageStructuredData(path, displayTitle, description, origin)
      return [
        { ...page, mainEntity: { '@id': entityId } },
        { ...schemaContext, ...animeEntity(anime, displayTitle, entityId, url) },
        ...others,
      ]
    },
  }
}

export function animeSeoTitle(anime: AnimeDetailResponse, displayTitle: string): string {
  const { format, episodes, episodes_released: released, has_video: hasVideo } = anime
  // Empty when the year is null, 0 or already in the name, so "Пример 2024" isn't followed by
  // "(2024)".
  const year = anime.year && !displayTitle.includes(String(anime.year)) ? String(anime.year) : ''
  if (hasVideo) {
    // The count is added only when the whole run is out: 12 of 12 gives ", 12 серий", 7 of 12
    // gives nothing.
    const complete = showsEpisodeCount(format, episodes) && released === episodes
    const count = complete ? `, ${formatEpisodeCount(episodes)}` : ''
    return `${displayTitle}${year && ` (${year})`} — смотреть аниме онлайн${count}`
  }
  // 2024 and a TV series give "2024, ТВ-сериал". If both are missing the string is empty, and the
  // brackets go too.
  const details = [year, animeFormatLabel(format)].filter(Boolean).join(', ')
  const contents = format === 'MOVIE' ? 'описание' : 'описание и серии'
  return `${displayTitle}${details && ` (${details})`} — аниме, ${contents}`
}

export function animeSeoDescription(
  anime: AnimeDetailResponse,
  displayTitle: string,
  timeZone: string | undefined,
): string {
  const { title_en: englishTitle, next_episode: next, genres, studios } = anime
  const otherName = englishTitle && englishTitle !== displayTitle ? ` (${englishTitle})` : ''
  // At most three genres are named. One without a label keeps its own name, and the length of this
  // list later picks the singular or the plural word.
  const named = genres.slice(0, 3).map((genre) => (genreLabel(genre) ?? genre).toLowerCase())
  // A Russian description replaces the names at the start, so the English name appears only
  // without one.
  return [
    anime.russian_description
      ? firstSentence(anime.russian_description)
      : `${displayTitle}${otherName}.`,
    factsSentence(anime),
    next &&
      `Серия ${next.episode_number} выйдет ${formatDayMonth(new Date(next.released_at), timeZone)}.`,
    anime.has_video && 'Смотреть онлайн на Vantik.',
    named.length > 0 && `${named.length > 1 ? 'Жанры' : 'Жанр'}: ${named.join(', ')}.`,
    studios.length > 0 && `${studios.length > 1 ? 'Студии' : 'Студия'} ${studios.join(', ')}.`,
  ]
    .filter(Boolean)
    .join(' ')
}

/** "ТВ-сериал 2024 года, выходит, вышло серий: 5 из 12." */
function factsSentence(anime: AnimeDetailResponse): string {
  const { format, year, status } = anime
  // `||` also replaces an empty label, which `??` would let through.
  const kind = animeFormatLabel(format) || 'Аниме'
  const parts = [
    year ? `${kind} ${year} года` : kind,
    status && animeStatusLabel(status).toLowerCase(),
    releasedEpisodesPhrase(anime),
  ]
  return `${parts.filter(Boolean).join(', ')}.`
}

function releasedEpisodesPhrase(anime: AnimeDetailResponse): string | null {
  const { format, status, episodes, episodes_released: released } = anime
  if (format === 'MOVIE') return null
  // Seven released of 12 gives "вышло серий: 7 из 12", and an unknown total leaves out the second
  // number. A released count of 0 or null falls through to the total below.
  if (status === 'RELEASING' && released) {
    return `вышло серий: ${released}${episodes === null ? '' : ` из ${episodes}`}`
  }
  return showsEpisodeCount(format, episodes) ? formatEpisodeCount(episodes) : null
}

/** Shortens a text to the length that search engines show. */
export function firstSentence(text: string): string {
  // Line breaks have to go first, because `.` in the next pattern doesn't match them.
  const plain = text.replace(/\s+/g, ' ').trim()
  // The lazy match stops at the first sentence mark that is followed by a space or the end, so the
  // dot in "2.0" doesn't count. A text without such a mark is taken whole.
  const sentence = /^.+?[.!?…](?=\s|$)/.exec(plain)?.[0] ?? plain
  if (sentence.length <= sentenceLimit) return sentence
  const start = sentence.slice(0, sentenceLimit)
  // Goes back to the last space, so that no word is cut in half. Without a space the text is one
  // unbroken run and is cut at the limit itself.
  const lastSpace = start.lastIndexOf(' ')
  const words = lastSpace > 0 ? start.slice(0, lastSpace) : start
  // Strips what the cut may leave at the end, so the ellipsis doesn't follow a comma or a dash.
  return `${words.replace(/[\s,;:—-]+$/, '')}…`
}

/**
 * Typed as a complete record, so a new `AnimeFormat` won't compile until it is given a schema type
 * here.
 */
const schemaTypes: Readonly<Record<AnimeFormat, 'TVSeries' | 'Movie' | 'CreativeWork'>> = {
  TV: 'TVSeries',
  TV_SHORT: 'TVSeries',
  MOVIE: 'Movie',
  SPECIAL: 'CreativeWork',
  OVA: 'CreativeWork',
  ONA: 'CreativeWork',
  MUSIC: 'CreativeWork',
}

/** Structured data of the title itself. Unknown properties are left out. */
function animeEntity(
  anime: AnimeDetailResponse,
  displayTitle: string,
  entityId: string,
  url: string,
): StructuredData {
  const { format, episodes, genres, studios, russian_description: description } = anime
  const type = format ? schemaTypes[format] : 'CreativeWork'
  const names = alternateNames(anime).filter((name) => name !== displayTitle)
  // Only a series gets an episode count, while series and films get the production company. A
  // `CreativeWork`, which is also the type for an unknown format, gets neither.
  const counted = type === 'TVSeries' && showsEpisodeCount(format, episodes)
  const produced = type !== 'CreativeWork' && studios.length > 0
  // Spreading `false`, null, 0 or an empty string adds no property, which is how unknown values
  // drop out. A relative image address is resolved against the page's URL.
  return {
    '@type': type,
    '@id': entityId,
    name: displayTitle,
    url,
    ...(names.length > 0 && { alternateName: names }),
    ...(description && { description }),
    ...(anime.image && { image: new URL(anime.image, url).href }),
    ...(genres.length > 0 && { genre: genres }),
    ...(anime.year && { datePublished: String(anime.year) }),
    ...(counted && { numberOfEpisodes: episodes }),
    ...(produced && {
      productionCompany: studios.map((name) => ({ '@type': 'Organization', name })),
    }),
  }
}

function alternateNames(anime: AnimeDetailResponse): string[] {
  const { title_en: english, title_romaji: romaji, title_native: native, synonyms } = anime
  // The set keeps the first place of each name, so the order is English, romaji, native, then
  // synonyms without repeats.
  return [...new Set([english, romaji, native, ...synonyms].filter((name) => name !== null))]
}

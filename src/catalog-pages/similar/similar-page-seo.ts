/*
 * Turns the response for similar titles into the metadata of their page. The description names the
 * first few items and counts the rest, and the same path, title and description are reused for the
 * structured data, so the two can't differ.
 */
import type { SimilarAnimeResponse } from '@/shared/contracts/collections.contract'
import { formatTitleCount } from '@/shared/seo/collection-texts'
import type { SeoMetadata } from '@/shared/seo/document-head'
import { webPageStructuredData } from '@/shared/seo/structured-data'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'

const namedCount = 3

export function similarPageSeo({ anime, items }: SimilarAnimeResponse): SeoMetadata {
  const displayTitle = animeDisplayTitle(anime)
  const title = `Аниме, похожие на «${displayTitle}»: что посмотреть`
  const named = items.slice(0, namedCount).map((item) => `«${animeDisplayTitle(item)}»`)
  // Six items add « и ещё 3 тайтла». Three or fewer add nothing, so a count of zero never appears.
  const others =
    items.length > namedCount ? ` и ещё ${formatTitleCount(items.length - namedCount)}` : ''
  const description = `Что посмотреть после «${displayTitle}»: ${named.join(', ')}${others}. Подборка по рекомендациям зрителей с описаниями, жанрами и оценками.`
  const path = `/anime/${anime.id}/similar`
  return {
    title,
    description,
    indexable: true,
    path,
    image: anime.image,
    // A function, because the origin is known only to the caller.
    structuredData: (origin) => webPageStructuredData(path, title, description, origin),
  }
}

/*
 * Chooses the metadata builder by the kind of the data, which first passes through the matching
 * `require` function. Similar and streamer data are also checked against an id from the page, so
 * there the two kinds must agree.
 */
import { requireAnimeDetail } from '@/catalog/api/anime-detail-responses'
import { requireSimilarAnime } from '@/catalog/api/collection-responses'
import { animeDetailSeo } from '@/catalog-pages/anime/anime-seo'
import { similarPageSeo } from '@/catalog-pages/similar/similar-page-seo'
import type { PageData } from '@/shared/contracts/page-bootstrap.contract'
import type { SeoMetadata } from '@/shared/seo/document-head'
import { streamerPageMetadata } from '@/streamers/streamer-page-metadata'
import { requireStreamerDetail } from '@/streamers/streamer-responses'
import type { PageKind } from './page-kind'

/** SEO metadata made from a page's data, the same as the page applies in the browser; null if it needs no data. */
export function seoForData(page: PageKind, data: PageData, timeZone: string): SeoMetadata | null {
  if (data.kind === 'anime') return animeDetailSeo(requireAnimeDetail(data.anime), timeZone)
  if (data.kind === 'similar' && page.kind === 'similar') {
    return similarPageSeo(requireSimilarAnime(data.similar, page.animeId))
  }
  // Mismatched kinds end here too; `renderPage` then falls back to the metadata for the path.
  if (data.kind !== 'streamer' || page.kind !== 'streamer') return null
  const { streamerId, animeId } = page
  // `animeId` is undefined on a streamer's own page.
  return streamerPageMetadata(requireStreamerDetail(data.streamer, streamerId), animeId)
}

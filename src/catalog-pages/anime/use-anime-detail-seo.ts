/*
 * Chooses the page metadata for an anime page. Loaded data wins, then "missing", then "failed",
 * and the loading text is the fallback, so a title already at hand keeps its metadata even if a
 * flag is set.
 */
import { useMemo } from 'react'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { type SeoMetadata, usePageSeo } from '@/shared/seo/document-head'
import { animeDetailSeo } from './anime-seo'

const description = 'Карточка аниме на Vantik.'
const loadingSeo: SeoMetadata = { title: 'Аниме', description, indexable: false }
const failedSeo: SeoMetadata = { ...loadingSeo, title: 'Аниме недоступно' }
export const missingAnimeSeo: SeoMetadata = {
  title: 'Аниме не найдено',
  description: 'Аниме не найдено.',
  indexable: false,
}

interface AnimeQueryState {
  anime: AnimeDetailResponse | undefined
  missing: boolean
  failed: boolean
}

export function useAnimeDetailSeo(state: AnimeQueryState, timeZone: string | undefined): void {
  const { anime, missing, failed } = state
  // Recomputed only when the title or the time zone changes; undefined while there is no title,
  // which lets the fallbacks below apply.
  const seo = useMemo(() => anime && animeDetailSeo(anime, timeZone), [anime, timeZone])
  usePageSeo(seo ?? (missing ? missingAnimeSeo : failed ? failedSeo : loadingSeo))
}

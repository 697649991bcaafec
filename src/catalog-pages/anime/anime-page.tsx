/*
 * Chooses what a title's address shows: the full page, a not-found page, a retry panel, a preview
 * from the cache or a bare skeleton. The id comes from the route and the details from a query,
 * while a copy found in the query client fills the wait. Loaded details are checked first, so they
 * stay on screen even if a later refetch fails.
 */
import { useQueryClient } from '@tanstack/react-query'
import { CloudOff } from 'lucide-react'
import { useMemo } from 'react'
import { useParams } from 'react-router'
import { useAnimeDetail } from '@/catalog/api/anime-detail-api'
import { isNotFoundError } from '@/shared/api/errors/api-errors'
import { useEpisodeEnvironment } from '@/shared/schedule/episode-environment'
import { NotFound } from '@/shared/ui/feedback/not-found'
import { RetryPanel } from '@/shared/ui/feedback/retry-panel'
import { homeLink, StatusScreen } from '@/shared/ui/feedback/status-screen'
import { parseCatalogId } from '@/shared/urls/catalog-paths'
import { AnimePageLayout } from './anime-page-layout'
import { AnimeSections } from './anime-sections'
import { AnimeSectionsSkeleton, AnimeSkeleton } from './anime-skeleton'
import { findCachedAnime } from './cached-anime'
import { missingAnimeSeo, useAnimeDetailSeo } from './use-anime-detail-seo'
import './anime.css'

export function AnimePage() {
  const animeId = parseCatalogId(useParams()['id'])
  const client = useQueryClient()
  const { timeZone } = useEpisodeEnvironment()
  const { data: anime, error, refetch } = useAnimeDetail(animeId)
  // Memoized, because the list may leave the cache while the details load.
  const cached = useMemo(() => findCachedAnime(client, animeId), [client, animeId])
  // A null id is enough by itself and needs no error from the server. This check also rules out
  // null for the skeletons at the end.
  const missing = animeId === null || isNotFoundError(error)
  // Stands before the early returns, because hooks must run in the same order on each render.
  useAnimeDetailSeo({ anime, missing, failed: error !== null }, timeZone)

  // The key matches that of the cached branch below, so React keeps the header mounted when the
  // details replace the cached copy, and an opened list of names stays open. Another id remounts
  // it.
  if (anime) {
    return (
      <AnimePageLayout key={animeId} anime={anime} timeZone={timeZone}>
        <AnimeSections anime={anime} />
      </AnimePageLayout>
    )
  }
  if (missing) return <NotFound seo={missingAnimeSeo} />
  if (error) {
    return (
      <StatusScreen>
        <RetryPanel
          icon={CloudOff}
          title="Аниме недоступно"
          description="Попробуйте загрузить страницу ещё раз или вернитесь на главную."
          action="Повторить загрузку"
          onRetry={() => void refetch()}
          secondaryAction={homeLink}
        />
      </StatusScreen>
    )
  }
  if (!cached) return <AnimeSkeleton animeId={animeId} />
  return (
    <AnimePageLayout key={animeId} anime={cached} timeZone={timeZone}>
      <AnimeSectionsSkeleton animeId={animeId} />
    </AnimePageLayout>
  )
}

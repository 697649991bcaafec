import { useQueryClient } from '@tanstack/react-query'
import { CloudOff, RotateCw } from 'lucide-react'
import { useMemo } from 'react'
import { useParams } from 'react-router'
import { useAnimeDetail } from '@/catalog/title-api'
import { parseCatalogId } from '@/shared/addresses/catalog-addresses'
import { isNotFoundError } from '@/shared/api/errors'
import { useEpisodeEnvironment } from '@/shared/schedule/episode-environment'
import { NotFound } from '@/shared/ui/not-found'
import { StatusActions, StatusPanel, StatusScreen } from '@/shared/ui/status-screen'
import { AnimeFrame } from './anime-frame'
import { AnimeSections } from './anime-sections'
import { AnimeSectionsSkeleton, AnimeSkeleton } from './anime-skeleton'
import { findListedAnime } from './listed-anime'
import { missingAnimeSeo, useAnimeDetailSeo } from './use-anime-detail-seo'
import './anime.css'

export function AnimePage() {
  const animeId = parseCatalogId(useParams()['id'])
  const client = useQueryClient()
  const { timeZone } = useEpisodeEnvironment()
  const { data: anime, error, refetch } = useAnimeDetail(animeId)
  // Kept from the first moment on: the list may leave the cache while the record is on its way.
  const listed = useMemo(() => findListedAnime(client, animeId), [client, animeId])
  const missing = animeId === null || isNotFoundError(error)
  useAnimeDetailSeo({ anime, missing, failed: error !== null }, timeZone)

  if (anime) {
    return (
      <AnimeFrame key={animeId} anime={anime} timeZone={timeZone}>
        <AnimeSections anime={anime} />
      </AnimeFrame>
    )
  }
  if (missing) return <NotFound seo={missingAnimeSeo} />
  if (error) return <AnimeUnavailable onRetry={() => void refetch()} />
  if (!listed) return <AnimeSkeleton animeId={animeId} />
  return (
    <AnimeFrame key={animeId} anime={listed} timeZone={timeZone}>
      <AnimeSectionsSkeleton animeId={animeId} />
    </AnimeFrame>
  )
}

function AnimeUnavailable({ onRetry }: { onRetry: () => void }) {
  return (
    <StatusScreen>
      <StatusPanel
        icon={CloudOff}
        role="alert"
        title="Аниме недоступно"
        description="Попробуйте загрузить страницу ещё раз или вернитесь на главную."
        actions={
          <StatusActions
            primary={{
              kind: 'button',
              label: 'Повторить загрузку',
              icon: RotateCw,
              onClick: onRetry,
            }}
            secondary={{ kind: 'link', to: '/', label: 'На главную' }}
          />
        }
      />
    </StatusScreen>
  )
}

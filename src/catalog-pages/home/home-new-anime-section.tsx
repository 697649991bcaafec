/*
 * Renders a home page grid from the query that the caller passes in, cut to the same limit that
 * sizes its loading skeleton.
 */
import { useMemo } from 'react'
import type { useNewestShelf } from '@/catalog/api/catalog-api'
import { AnimeCardGrid } from '@/catalog/cards/anime-card-grid'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { HomeSection } from './home-section'

const { homeNewAnimeLimit } = catalogPageLimits

/** The newest titles of the catalogue. */
export function HomeGridSection({ query }: { query: ReturnType<typeof useNewestShelf> }) {
  const { data } = query
  // The empty-array fallback sits inside the memo, so the grid gets the same array until the data
  // changes.
  const items = useMemo(() => data?.slice(0, homeNewAnimeLimit) ?? [], [data])
  return (
    <HomeSection
      title="Новое"
      href="/new"
      errorText="Не удалось загрузить новые аниме"
      query={query}
    >
      <AnimeCardGrid items={items} isLoading={query.isLoading} skeletonCount={homeNewAnimeLimit} />
    </HomeSection>
  )
}

/*
 * Shows the start of the newest shelf as a grid of cards inside a home section. The query belongs
 * to the caller and goes to the section as well as the grid.
 */
import { AnimeCard, AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { AnimeListLayout } from '@/catalog/cards/anime-list-layout'
import type { useNewestShelf } from '@/catalog/discovery'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { HomeSection } from './home-section'

const { homeNewAnimeLimit } = catalogPageLimits

/** The titles that came to the catalogue last. */
export function HomeGridSection({ query }: { query: ReturnType<typeof useNewestShelf> }) {
  // The same limit cuts the items and counts the skeletons, so the grid keeps its size when a full
  // shelf arrives.
  return (
    <HomeSection title="Новое" href="/new" problem="Не удалось загрузить новые аниме" query={query}>
      <AnimeListLayout
        items={query.data?.slice(0, homeNewAnimeLimit) ?? []}
        keyOf={({ id }) => id}
        renderItem={(anime) => <AnimeCard anime={anime} />}
        isLoading={query.isLoading}
        skeleton={<AnimeCardSkeleton />}
        skeletonCount={homeNewAnimeLimit}
      />
    </HomeSection>
  )
}

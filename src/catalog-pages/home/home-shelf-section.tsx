/*
 * Shows a titled carousel for a query and a list of items that the caller derives from it. The
 * query is read here for its loading and error flags, and the cards come from the items alone, so
 * a caller can leave some titles out.
 */
import type { useTrendingShelf } from '@/catalog/api/catalog-api'
import { AnimeCard, AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { HomeShelf, ShelfSkeleton } from '@/catalog/cards/shelf-carousel'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { HomeSection } from './home-section'

interface HomeShelfSectionProps {
  title: string
  href: string
  errorText: string
  query: ReturnType<typeof useTrendingShelf>
  items: readonly AnimeResponse[]
  className?: string | undefined
}

/** A carousel with one of the catalogue's lists. */
export function HomeShelfSection(props: HomeShelfSectionProps) {
  // The rest object holds the title, link, error text and query, which HomeSection takes as they
  // are.
  const { items, className, ...section } = props
  const { isLoading, isError } = section.query
  // An empty result hides the whole section, heading included, but a failed query keeps it so that
  // the error can be seen.
  if (!isLoading && !isError && items.length === 0) return null
  return (
    <HomeSection {...section}>
      {(isLoading || items.length > 0) && (
        <HomeShelf name={isLoading ? undefined : section.title} listClassName={className}>
          {isLoading ? (
            <ShelfSkeleton count={8} card={<AnimeCardSkeleton />} />
          ) : (
            items.map((anime) => (
              <li key={anime.id}>
                <AnimeCard anime={anime} />
              </li>
            ))
          )}
        </HomeShelf>
      )}
    </HomeSection>
  )
}

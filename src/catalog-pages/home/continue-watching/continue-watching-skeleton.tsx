import { AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { HomeShelf, ShelfSkeleton } from '@/catalog/cards/shelf-carousel'
import { SectionHeader } from '@/shared/ui/layout/section-header'

/**
 * Stands in the place of "Продолжить просмотр" until the history has come. It takes room only where the place is
 * kept (`isHistorySpaceReserved`); to a viewer who is known it is at least told.
 */
export function ContinueWatchingSkeleton({ isViewerKnown }: { isViewerKnown: boolean }) {
  return (
    <section className={isViewerKnown ? 'awaited-history told' : 'awaited-history'}>
      <SectionHeader
        title="Продолжить просмотр"
        rightNode={
          <p role="status" className="type-meta">
            Загрузка истории просмотра…
          </p>
        }
      />
      <HomeShelf className="episode-shelf">
        <ShelfSkeleton count={8} place={<AnimeCardSkeleton />} />
      </HomeShelf>
    </section>
  )
}

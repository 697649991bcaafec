import { AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { HomeShelf, ShelfPlaces } from '@/catalog/cards/home-shelf'
import { SectionHeader } from '@/shared/ui/section-header'

/**
 * Stands in the place of "Продолжить просмотр" until the history has come. It takes room only where the place is
 * kept (`isHistoryPlaceKept`); to a viewer who is known it is at least told.
 */
export function AwaitedHistory({ isViewerKnown }: { isViewerKnown: boolean }) {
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
        <ShelfPlaces count={8} place={<AnimeCardSkeleton />} />
      </HomeShelf>
    </section>
  )
}

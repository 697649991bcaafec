import { AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { HomeShelf, ShelfSkeleton } from '@/catalog/cards/shelf-carousel'
import { SectionHeader } from '@/shared/ui/layout/section-header'

/**
 * Only takes up space where that is reserved (`isHistorySpaceReserved`). For a signed-in viewer it is announced to
 * screen readers in any case.
 */
export function ContinueWatchingSkeleton({ isSignedIn }: { isSignedIn: boolean }) {
  return (
    <section className={isSignedIn ? 'awaited-history told' : 'awaited-history'}>
      <SectionHeader
        title="Продолжить просмотр"
        rightNode={
          <p role="status" className="type-meta">
            Загрузка истории просмотра…
          </p>
        }
      />
      <HomeShelf className="episode-shelf">
        <ShelfSkeleton count={8} card={<AnimeCardSkeleton />} />
      </HomeShelf>
    </section>
  )
}

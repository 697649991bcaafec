/*
 * Draws placeholder shapes while a title's details load. The full skeleton puts an imitation of
 * the backdrop and header above the sections' skeleton, which is also used alone under a real
 * header when the title is cached. The id is handed down to the watch section's skeleton, which
 * can prefetch for the player with it.
 */
import { PageContainer } from '@/shared/ui/layout/page-container'
import { WatchSectionSkeleton } from './anime-watch-section'

/** For a title that isn't in the cache. */
export function AnimeSkeleton({ animeId }: { animeId: number }) {
  return (
    <PageContainer withPadding={false}>
      <div className="backdrop bg-surface" />
      <div className="page">
        <div aria-hidden="true" className="anime-head">
          <div className="poster bone" />
          <div className="names">
            <i className="bone h-8 w-4/5 sm:h-11" />
            <i className="bone h-5 w-1/2" />
          </div>
          <div className="more">
            <i className="bone h-5 w-72 max-w-full" />
            <i className="bone h-5 w-48" />
            <i className="bone h-10 w-80 max-w-full" />
          </div>
        </div>
        <AnimeSectionsSkeleton animeId={animeId} />
      </div>
    </PageContainer>
  )
}

/**
 * The status role and the hidden text sit here, so both uses announce the loading; the imitated
 * header is hidden from screen readers.
 */
export function AnimeSectionsSkeleton({ animeId }: { animeId: number }) {
  return (
    <div className="stack anime-main" role="status">
      <span className="sr-only">Загружаем аниме…</span>
      <div className="grid max-w-170 gap-3">
        <i className="bone mb-2 h-6 w-32" />
        <i className="bone h-4" />
        <i className="bone h-4" />
        <i className="bone h-4 w-2/3" />
      </div>
      <WatchSectionSkeleton animeId={animeId} />
    </div>
  )
}

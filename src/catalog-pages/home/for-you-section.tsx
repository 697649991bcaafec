import { useEffect, useMemo, useRef, useState } from 'react'
import { AnimeCardGrid } from '@/catalog/cards/anime-card-grid'
import { joinPages } from '@/catalog/join-pages'
import { useMyAnimeList } from '@/catalog/library/library-api'
import { recommendationFeedPageSize, useRecommendationFeed } from '@/catalog/recommendations-api'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { SectionHeader } from '@/shared/ui/section-header'

/** Recommendations without an end, by everything that the viewer has in their library. */
export function ForYouSection() {
  const library = useMyAnimeList()
  const animeListIds = useMemo(
    () => library.data?.map(({ anilist_id }) => anilist_id) ?? [],
    [library.data],
  )
  if (animeListIds.length === 0 && !library.isError) return null
  return (
    <section>
      <SectionHeader title="Для вас" />
      {library.isError && (
        <RetryAlert
          message="Не удалось загрузить библиотеку для рекомендаций."
          onRetry={() => void library.refetch()}
        />
      )}
      {animeListIds.length > 0 && <RecommendationFeed animeListIds={animeListIds} />}
    </section>
  )
}

function RecommendationFeed({ animeListIds }: { animeListIds: readonly number[] }) {
  const place = useRef<HTMLDivElement>(null)
  const [seedIds, setSeedIds] = useState(animeListIds)
  useEffect(() => {
    if (!place.current) return
    // The feed stays as it is while the viewer adds titles from it. It starts again once it is out of sight.
    const observer = new IntersectionObserver(([entry]) => {
      if (!entry?.isIntersecting) setSeedIds(animeListIds)
    })
    observer.observe(place.current)
    return () => observer.disconnect()
  }, [animeListIds])

  const feed = useRecommendationFeed(seedIds)
  const pages = feed.data?.pages
  const items = useMemo(() => joinPages(pages ?? [], ({ id }) => id), [pages])
  const problem = feed.isError && (
    <RetryAlert
      message="Не удалось загрузить рекомендации."
      onRetry={() => void (feed.isFetchNextPageError ? feed.fetchNextPage() : feed.refetch())}
    />
  )
  return (
    <div ref={place}>
      {!feed.isFetchNextPageError && problem}
      <AnimeCardGrid
        items={items}
        isLoading={feed.isLoading}
        skeletonCount={recommendationFeedPageSize}
        paging={feed.isError ? undefined : feed}
      />
      {/* At the feed's end, where its next titles would have come. */}
      {feed.isFetchNextPageError && <div className="mt-8">{problem}</div>}
    </div>
  )
}

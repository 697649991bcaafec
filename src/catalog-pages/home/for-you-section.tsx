/*
 * Shows a feed of recommendations seeded with the ids from the viewer's library. The outer
 * component derives the ids and chooses between the feed, an error alone and nothing. The inner
 * one holds a snapshot of the ids, loads pages for it and joins them into one grid; the snapshot
 * catches up with the library when the section is out of view.
 */
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react'
import { joinPages } from '@/catalog/api/join-pages'
import {
  recommendationFeedPageSize,
  useRecommendationFeed,
} from '@/catalog/api/recommendations-api'
import { AnimeCardGrid } from '@/catalog/cards/anime-card-grid'
import { useMyAnimeList } from '@/catalog/library/library-api'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { SectionHeader } from '@/shared/ui/layout/section-header'

const title = 'Для вас'

/** Endless recommendations, based on the viewer's library. */
export function ForYouSection() {
  const library = useMyAnimeList()
  const animeListIds = useMemo(
    () => library.data?.map(({ anilist_id }) => anilist_id) ?? [],
    [library.data],
  )
  const errorAlert = (
    <QueryErrorAlert query={library} text="Не удалось загрузить библиотеку для рекомендаций." />
  )
  // Checked before the error, so a library that was loaded once and then failed to refresh still
  // gives recommendations, with the alert above them.
  if (animeListIds.length > 0) {
    return <RecommendationFeed animeListIds={animeListIds}>{errorAlert}</RecommendationFeed>
  }
  // Reached with no ids, which means that the library is empty, still loading or failed; only the
  // last has something to show.
  if (!library.isError) return null
  return (
    <section>
      <SectionHeader title={title} />
      {errorAlert}
    </section>
  )
}

interface RecommendationFeedProps {
  animeListIds: readonly number[]
  children: ReactNode
}

function RecommendationFeed({ animeListIds, children }: RecommendationFeedProps) {
  const section = useRef<HTMLElement>(null)
  const [seedIds, setSeedIds] = useState(animeListIds)
  useEffect(() => {
    if (!section.current) return
    // The feed doesn't change while the viewer adds titles from it. It is reloaded once it is off screen.
    const observer = new IntersectionObserver(([entry]) => {
      // An observer also reports once right after `observe`, so ids that change while the section
      // is off screen are taken over without any scrolling.
      if (!entry?.isIntersecting) setSeedIds(animeListIds)
    })
    observer.observe(section.current)
    return () => observer.disconnect()
  }, [animeListIds])

  const feed = useRecommendationFeed(seedIds)
  const pages = feed.data?.pages
  const items = useMemo(() => joinPages(pages ?? [], ({ id }) => id), [pages])
  return (
    <section ref={section} data-item="for-you" hidden={feed.isSuccess && items.length === 0}>
      <SectionHeader title={title} />
      {children}
      <AnimeCardGrid
        items={items}
        isLoading={feed.isLoading}
        skeletonCount={recommendationFeedPageSize}
        paging={feed}
        errorText="Не удалось загрузить рекомендации."
      />
    </section>
  )
}

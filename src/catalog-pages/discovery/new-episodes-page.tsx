/*
 * Shows new episodes as one fixed-size list of cards. The schedule environment supplies a start
 * and an end, useNewEpisodes queries that range, and the query result feeds both the error alert
 * and the list layout. One page limit sets the size of the request and the number of skeleton
 * cards.
 */
import { episodeKey, useNewEpisodes } from '@/catalog/api/catalog-api'
import { AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { AnimeListLayout } from '@/catalog/cards/anime-list-layout'
import { NewEpisodeCard } from '@/catalog/cards/new-episode-card'
import type { NewEpisodeResponse } from '@/shared/contracts/new-episodes.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { useEpisodeEnvironment } from '@/shared/schedule/episode-environment'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { SectionHeader } from '@/shared/ui/layout/section-header'

const { episodePageLimit } = catalogPageLimits

/**
 * Created once, so the list gets the same array on every render while there is no data.
 */
const noEpisodes: NewEpisodeResponse[] = []
/**
 * Defined outside the component, so its identity stays the same between renders.
 */
const episodeCard = (item: NewEpisodeResponse) => <NewEpisodeCard item={item} />

/** Today and the days ahead. */
export function NewEpisodesPage() {
  const { startAt, endAt } = useEpisodeEnvironment().episodeRange
  const episodes = useNewEpisodes(startAt, endAt, episodePageLimit)
  return (
    <PageContainer>
      <div className="page-top">
        <SectionHeader headingLevel="h1" title="Новые серии" />
      </div>
      <QueryErrorAlert query={episodes} text="Не удалось загрузить новые серии" />
      <h2 className="sr-only">Список аниме</h2>
      <AnimeListLayout
        items={episodes.data ?? noEpisodes}
        keyOf={episodeKey}
        renderItem={episodeCard}
        isLoading={episodes.isLoading}
        skeleton={<AnimeCardSkeleton />}
        skeletonCount={episodePageLimit}
      />
    </PageContainer>
  )
}

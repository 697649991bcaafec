/*
 * Recommends titles similar to those that the viewer has selected. The selection is kept in
 * history state, and its ids are the input of the query, so adding or removing a title changes
 * what is asked for. The state of the query decides which of the retry panel, the empty message
 * and the grid appear under the picker.
 */
import { SearchX, WandSparkles } from 'lucide-react'
import { useRecommendations } from '@/catalog/api/recommendations-api'
import { AnimeCardGrid } from '@/catalog/cards/anime-card-grid'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { RetryPanel } from '@/shared/ui/feedback/retry-panel'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { RecommendationSeedPicker } from './recommendation-seed-picker'
import './recommendations.css'

/**
 * The blocks below the picker don't all exclude each other: an error with recommendations still at
 * hand shows the retry panel above the grid. The empty message also requires success, so a failed
 * request is not presented as a lack of recommendations.
 */
export function RecommendationsPage() {
  // Full records are stored instead of ids, so the chips have their titles without another
  // request.
  const [seeds, setSeeds] = useHistoryState<AnimeResponse[]>('seeds', [])
  // The default makes the length checks and the grid work while there is no data, both during
  // loading and after a failure.
  const { data = [], ...query } = useRecommendations(seeds.map(({ id }) => id))
  return (
    <PageContainer withPadding={false} className="page">
      <StatusPanel
        icon={WandSparkles}
        title="Найдём похожее аниме"
        description="Выберите аниме, которые вам нравятся."
        className="pb-8"
      >
        <RecommendationSeedPicker
          selected={seeds}
          onSelect={(anime) => setSeeds([...seeds, anime])}
          onRemove={(animeId) => setSeeds(seeds.filter(({ id }) => id !== animeId))}
        />
      </StatusPanel>
      {query.isError && (
        <RetryPanel
          headingLevel="h2"
          title="Не удалось загрузить рекомендации"
          description="Попробуйте повторить загрузку."
          disabled={query.isFetching}
          onRetry={() => void query.refetch()}
        />
      )}
      {query.isSuccess && data.length === 0 && (
        <StatusPanel
          icon={SearchX}
          role="status"
          headingLevel="h2"
          title="Пока без рекомендаций"
          description="В каталоге пока нет рекомендаций для выбранных аниме. Попробуйте выбрать другие тайтлы."
        />
      )}
      {(query.isLoading || data.length > 0) && (
        <section>
          <SectionHeader title={query.isLoading ? 'Подбираем...' : 'Рекомендации'} />
          <AnimeCardGrid items={data} isLoading={query.isLoading} skeletonCount={8} />
        </section>
      )}
    </PageContainer>
  )
}

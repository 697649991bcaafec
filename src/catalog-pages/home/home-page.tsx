/*
 * Lays out the home page: a hero banner, then the shelves and grids in a fixed order. One hook
 * supplies the queries for the shared sections, which get them as props, while the personal
 * section is imported on demand and needs a signed-in user.
 */
import { useAuthSession } from '@/shared/session/use-auth-session'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'
import { ContinueWatching } from './continue-watching/continue-watching'
import { HomeGenresSection } from './home-genres-section'
import { HomeHero, hasHeroBanner } from './home-hero'
import { HomeGridSection } from './home-new-anime-section'
import { HomeNewEpisodesSection } from './home-new-episodes-section'
import { HomeShelfSection } from './home-shelf-section'
import { useHomePageData } from './use-home-page-data'
import './home.css'

export function Index() {
  // The rest object is spread whole into HomeNewEpisodesSection, so what the hook returns besides
  // these three queries must match that component's props.
  const { trendingQuery, topQuery, newAnimeQuery, ...newEpisodes } = useHomePageData()
  const trending = trendingQuery.data ?? []
  // The first trending title that passes the banner check becomes the hero and is left out of the
  // trending shelf. If none passes, hero?.id is undefined and equals no title's id, so the shelf
  // keeps them all.
  const hero = trending.find(hasHeroBanner)
  return (
    <PageContainer withPadding={false}>
      <HomeHero anime={hero} isLoading={trendingQuery.isLoading} />
      <div className="page stack home-main">
        <ContinueWatching />
        <HomeShelfSection
          title="Сейчас в тренде"
          href="/trending"
          errorText="Не удалось загрузить тренды"
          query={trendingQuery}
          items={trending.filter(({ id }) => id !== hero?.id)}
        />
        <HomeShelfSection
          title="Топ аниме"
          href="/top"
          errorText="Не удалось загрузить топ аниме"
          query={topQuery}
          items={topQuery.data ?? []}
          className="ranked"
        />
        <HomeNewEpisodesSection {...newEpisodes} />
        <HomeGenresSection />
        <HomeGridSection query={newAnimeQuery} />
        <ForYou />
      </div>
    </PageContainer>
  )
}

const forYou = onDemand(() => import('./for-you-section'))

/** Loaded lazily, and only for signed-in viewers. */
function ForYou() {
  // The user's id is the section's key below, so another account gets a fresh mount instead of the
  // previous one's state.
  const { user } = useAuthSession()
  if (!user) return null
  return (
    <ErrorBoundary>
      <LazyPart code={forYou}>{({ ForYouSection }) => <ForYouSection key={user.id} />}</LazyPart>
    </ErrorBoundary>
  )
}

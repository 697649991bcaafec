/*
 * Lists the titles similar to the one whose id is in the URL. A single query brings both that
 * title, used in the heading, the back link and the metadata, and the items of the list. An
 * invalid id and a not-found response end in the same NotFound page, while other errors leave the
 * page in place with an alert. Until the response arrives, general texts and skeletons stand in.
 */
import { useMemo } from 'react'
import { useParams } from 'react-router'
import { useSimilarAnime } from '@/catalog/api/collections-api'
import { joinPages } from '@/catalog/api/join-pages'
import { AnimeCard, AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { AnimeListLayout } from '@/catalog/cards/anime-list-layout'
import { isNotFoundError } from '@/shared/api/errors/api-errors'
import type {
  SimilarAnimeItemResponse,
  SimilarAnimeResponse,
} from '@/shared/contracts/collections.contract'
import { formatTitleCount } from '@/shared/seo/collection-texts'
import { notFoundSeo, type SeoMetadata, usePageSeo } from '@/shared/seo/document-head'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { genreLabel } from '@/shared/ui/anime/genres'
import { BackLink } from '@/shared/ui/controls/back-link'
import { NotFound } from '@/shared/ui/feedback/not-found'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { parseCatalogId, requireAnimeTheme } from '@/shared/urls/catalog-paths'
import { similarPageSeo } from './similar-page-seo'

/**
 * These two are defined outside the component, so the list gets the same functions on each render.
 * The id serves both for joining the items and as the key of a list entry.
 */
const idOf = ({ id }: SimilarAnimeItemResponse) => id
const cardOf = (item: SimilarAnimeItemResponse) => <SimilarAnimeCard item={item} />

export function SimilarAnimePage() {
  const animeId = parseCatalogId(useParams()['id'])
  const query = useSimilarAnime(animeId)
  const { data: similar, error, isPending } = query
  // A null id counts as missing at once, without waiting for the query.
  const missing = animeId === null || isNotFoundError(error)
  // This hook has to run before the early return, since React needs the same hooks on every
  // render. It also gives the not-found page its metadata.
  useSimilarAnimeSeo(similar, missing, error !== null)
  // joinPages expects a list of pages, so the only list is wrapped as one page. The result keeps
  // its identity until the response changes.
  const items = useMemo(() => joinPages([similar?.items ?? []], idOf), [similar])
  if (missing) return <NotFound />

  // Undefined until the response arrives; the back link and the heading then use general texts,
  // and the description is left out.
  const title = similar && animeDisplayTitle(similar.anime)
  return (
    <PageContainer className="pt-5">
      <BackLink to={`/anime/${animeId}`} className="max-w-full">
        <span className="truncate">{title ?? 'К аниме'}</span>
      </BackLink>
      <div className="page-top">
        <SectionHeader
          headingLevel="h1"
          title={title ? `Аниме, похожие на «${title}»` : 'Похожие аниме'}
          description={
            title &&
            `${formatTitleCount(items.length)}, которые советуют посмотреть зрители «${title}».`
          }
        />
      </div>
      <QueryErrorAlert query={query} text="Не удалось загрузить похожие аниме" />
      <h2 className="sr-only">Список аниме</h2>
      <AnimeListLayout
        items={items}
        keyOf={idOf}
        renderItem={cardOf}
        isLoading={isPending}
        skeleton={<AnimeCardSkeleton />}
        skeletonCount={12}
      />
    </PageContainer>
  )
}

const loadingSeo: SeoMetadata = {
  title: 'Похожие аниме',
  description: 'Похожие аниме на Vantik.',
  indexable: false,
}
/**
 * The spread also carries over indexable: false, so the failed state stays out of search indexes
 * like the loading one.
 */
const failedSeo: SeoMetadata = { ...loadingSeo, title: 'Похожие аниме недоступны' }

function useSimilarAnimeSeo(
  similar: SimilarAnimeResponse | undefined,
  missing: boolean,
  failed: boolean,
): void {
  const seo = useMemo(() => similar && similarPageSeo(similar), [similar])
  // A missing title comes first, then the loaded response, then the failure. If a later refetch
  // fails while the data is kept, the page therefore keeps its own metadata.
  usePageSeo(missing ? notFoundSeo : (seo ?? (failed ? failedSeo : loadingSeo)))
}

function SimilarAnimeCard({ item }: { item: SimilarAnimeItemResponse }) {
  const shared = sharedTraits(item)
  return (
    <AnimeCard
      anime={item}
      footerNode={
        shared.length > 0 && (
          <p className="type-meta clamp-2 text-foreground">Общее: {shared.join(', ')}</p>
        )
      }
    />
  )
}

/** What the titles have in common, themes first: they say more than genres. */
function sharedTraits(
  item: Pick<SimilarAnimeItemResponse, 'shared_themes' | 'shared_genres'>,
): string[] {
  const themes = item.shared_themes.map((theme) => requireAnimeTheme(theme).label)
  // A genre without a label is shown under its raw name instead of being dropped.
  const genres = item.shared_genres.map((genre) => genreLabel(genre) ?? genre)
  // The limit applies to both lists together: two themes and three genres give both themes and the
  // first two genres, while four themes leave no room for a genre.
  return [...themes, ...genres].slice(0, 4).map((trait) => trait.toLowerCase())
}

/*
 * Shows the index of themes as a grid of cards, each with a cover, a name, an introduction and a
 * count of titles. One query drives the page: the alert, the skeleton, the empty notice and the
 * grid each test its state on their own. A theme's key leads to its label, path, cover image and
 * introduction, so a new theme needs all of these.
 */
import { Link } from 'react-router'
import { useAnimeThemes } from '@/catalog/api/collections-api'
import type { AnimeThemeCountResponse } from '@/shared/contracts/collections.contract'
import { themeIntroductions } from '@/shared/contracts/tables/catalog-introductions'
import { formatTitleCount } from '@/shared/seo/collection-texts'
import { pageSeoTexts } from '@/shared/seo/page-metadata'
import { posterGridSizes } from '@/shared/ui/anime/anime-image'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { requireAnimeTheme, themePath } from '@/shared/urls/catalog-paths'
import { CollectionIndexSkeleton } from './collection-index-skeleton'
import '../tile.css'
import './collections.css'

export function AnimeThemesPage() {
  // An empty array and absent data are different cases: the notice about missing collections
  // appears only for a loaded array of length 0, not during loading or after a failed first
  // request.
  const themes = useAnimeThemes()
  return (
    <PageContainer>
      <div className="page-top">
        <SectionHeader
          headingLevel="h1"
          title="Аниме по темам"
          description={pageSeoTexts['/themes'].description}
        />
      </div>
      <QueryErrorAlert query={themes} text="Не удалось загрузить темы" />
      {themes.isPending && <CollectionIndexSkeleton />}
      {themes.data?.length === 0 && (
        <p className="text-muted-foreground">
          Подборки по темам появятся после обновления каталога.
        </p>
      )}
      {themes.data && themes.data.length > 0 && (
        <ul className="grid-cards">
          {themes.data.map((theme) => (
            <li key={theme.theme}>
              <ThemeTile {...theme} />
            </li>
          ))}
        </ul>
      )}
    </PageContainer>
  )
}

/** Where words that are too wide for a phone may be hyphenated. */
const longPrefix = /^(Супер|Пост|Искус)(?=[а-я]{8})/

/**
 * The link has no content of its own, so its name comes from the label; the cover is decorative
 * and has an empty alt. In the heading a soft hyphen goes after a long prefix if at least eight
 * lowercase letters follow: "Суперспособности" has eleven after "Супер" and may break there, while
 * "Супергерои" has five and stays whole.
 */
function ThemeTile({ theme, count }: AnimeThemeCountResponse) {
  const { label } = requireAnimeTheme(theme)
  return (
    <article className="card topic">
      <Link to={themePath(theme)} className="card-link" aria-label={label} />
      <div className="tile">
        <ResponsiveImage
          src={`/theme-covers/${theme}.webp`}
          alt=""
          sizes={posterGridSizes}
          className="cover"
        />
        <h2>{label.replace(longPrefix, '$1\u00AD')}</h2>
      </div>
      <div>
        <p className="type-meta clamp-2">{themeIntroductions[theme]}</p>
        <p className="type-meta num text-foreground">{formatTitleCount(count)}</p>
      </div>
    </article>
  )
}

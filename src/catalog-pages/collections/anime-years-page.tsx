/*
 * Shows the index of years, with the first year of the response set apart from the rest. That year
 * gets picture tiles for its seasons, and the others get a compact row of text links. Both kinds
 * share the year heading with its count, and both leave out the season navigation when a year has
 * no seasons.
 */
import { Link } from 'react-router'
import { useCatalogYears } from '@/catalog/api/collections-api'
import type { CatalogYearResponse } from '@/shared/contracts/collections.contract'
import { formatTitleCount, periodHeading } from '@/shared/seo/collection-texts'
import { pageSeoTexts } from '@/shared/seo/page-metadata'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { periodPath, requireCatalogSeason } from '@/shared/urls/catalog-paths'
import { CollectionIndexSkeleton } from './collection-index-skeleton'
import { CollectionLinks } from './collection-links'
import '../tile.css'
import './collections.css'

export function AnimeYearsPage() {
  const years = useCatalogYears()
  // Relies on the response having the newest year first, as nothing is sorted here. For [2025,
  // 2024, 2023] the large section gets 2025 and the list gets the other two. Without data or with
  // an empty array, latest is undefined and earlier is empty, so the notice below also checks that
  // data exists.
  const [latest, ...earlier] = years.data ?? []
  return (
    <PageContainer>
      <div className="page-top">
        <SectionHeader
          headingLevel="h1"
          title="Аниме по годам и сезонам"
          description={pageSeoTexts['/years'].description}
        />
      </div>
      <QueryErrorAlert query={years} text="Не удалось загрузить годы" />
      {years.isPending && <CollectionIndexSkeleton />}
      {years.data && !latest && (
        <p className="text-muted-foreground">
          Подборки по годам появятся после обновления каталога.
        </p>
      )}
      {latest && <LatestYear {...latest} />}
      {earlier.length > 0 && (
        <ul className="years">
          {earlier.map((year) => (
            <li key={year.year}>
              <EarlierYear {...year} />
            </li>
          ))}
        </ul>
      )}
    </PageContainer>
  )
}

/**
 * Names each season navigation by its year, so that a screen reader can tell the many similar ones
 * on the page apart.
 */
const seasonsLabel = (year: number) => `Сезоны ${year} года`

/** The year that most viewers look for, with pictures of its seasons. */
function LatestYear({ year, count, seasons }: CatalogYearResponse) {
  // A season's key selects both its cover file and its label, so each season in the response needs
  // an image under that name. The label in the tile names the link, as the image has an empty alt.
  return (
    <section>
      <YearLink year={year} count={count} className="year-now" />
      {seasons.length > 0 && (
        <nav className="seasons" aria-label={seasonsLabel(year)}>
          {seasons.map(({ season }) => (
            <Link key={season} to={periodPath(year, season)} className="tile">
              <ResponsiveImage
                src={`/season-covers/${season}.webp`}
                alt=""
                sizes="(min-width: 64rem) 25vw, 50vw"
                className="cover"
              />
              <h3>{requireCatalogSeason(season).label}</h3>
            </Link>
          ))}
        </nav>
      )}
    </section>
  )
}

function EarlierYear({ year, count, seasons }: CatalogYearResponse) {
  // Turns the seasons into the target and label pairs that CollectionLinks takes. No link is
  // marked as current, because this page is an index and not one of the periods.
  const links = seasons.map(({ season }) => ({
    target: periodPath(year, season),
    label: requireCatalogSeason(season).label,
  }))
  return (
    <>
      <YearLink year={year} count={count} className="year-name" />
      {links.length > 0 && (
        <CollectionLinks label={seasonsLabel(year)} links={links} className="year-seasons" />
      )}
    </>
  )
}

/**
 * The class name is what sets the large heading of the latest year apart from the small ones.
 */
interface YearLinkProps {
  year: number
  count: number
  className?: string
}

function YearLink({ year, count, className }: YearLinkProps) {
  // A null season stands for the whole year. The visible text is just the number, so the link
  // carries the full period heading as its accessible name.
  return (
    <div className={className}>
      <h2>
        <Link to={periodPath(year, null)} aria-label={periodHeading(year, null)}>
          {year}
        </Link>
      </h2>
      <span className="type-meta num">{formatTitleCount(count)}</span>
    </div>
  )
}

/*
 * Renders a line of links from a title's page to the collections that hold it: its period first,
 * then its themes in the order of the response. Both kinds are reduced to the same pair of path
 * and label, so a single loop prints them, separated by commas.
 */
import { Fragment } from 'react'
import { Link } from 'react-router'
import type {
  AnimeDetailResponse,
  CatalogPeriodResponse,
} from '@/shared/contracts/anime-detail.contract'
import { periodHeading } from '@/shared/seo/collection-texts'
import {
  periodPath,
  requireAnimeTheme,
  requireCatalogSeason,
  themePath,
} from '@/shared/urls/catalog-paths'

/** The catalogue collections that contain the title. */
export function AnimeCollectionsNav({ anime }: { anime: AnimeDetailResponse }) {
  const links = [
    ...(anime.period ? [periodLink(anime.period)] : []),
    ...anime.themes.map((theme) => ({
      path: themePath(theme),
      label: requireAnimeTheme(theme).label,
    })),
  ]
  if (links.length === 0) return null
  return (
    <nav aria-label="Подборки с этим аниме">
      Подборки:{' '}
      {links.map(({ path, label }, index) => (
        <Fragment key={path}>
          {index > 0 && ', '}
          <Link to={path} className="link">
            {label}
          </Link>
        </Fragment>
      ))}
    </nav>
  )
}

function periodLink({ year, season }: CatalogPeriodResponse) {
  // A period may come without a season. The `&&` then passes the empty value on, and the season is
  // looked up only when there is one.
  return {
    path: periodPath(year, season),
    label: periodHeading(year, season && requireCatalogSeason(season)),
  }
}

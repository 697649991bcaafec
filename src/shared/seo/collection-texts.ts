/*
 * Builds the Russian heading, title and description of a catalog collection page, and the text
 * that counts its titles. The route's `kind` decides between a theme page and a period page, and a
 * period without a season covers the whole year. Both kinds build their title from the heading, so
 * a changed heading changes the title too.
 */
import type { CatalogThemeValue } from '@/shared/contracts/tables/catalog'
import { russianPlural } from '@/shared/ui/text/russian-plural'
import type { AnimeTheme, CollectionRoute, SeasonLabels } from '../urls/catalog-paths'

interface CollectionPageTexts {
  heading: string
  title: string
  description: string
}

export function themeHeading(theme: AnimeTheme): string {
  return `Аниме про ${theme.subject}`
}

export function periodHeading(year: number, season: SeasonLabels | null): string {
  return season ? `Аниме ${season.genitive} ${year}` : `Аниме ${year} года`
}

/** Theme introductions are lazily loaded, hence the parameter. Without them the heading is the description. */
export function collectionPageTexts(
  collection: CollectionRoute,
  themeIntroductions: Readonly<Record<CatalogThemeValue, string>> | undefined,
): CollectionPageTexts {
  if (collection.kind === 'theme') {
    const heading = themeHeading(collection.theme)
    const title = `${heading}: лучшие сериалы и фильмы`
    // The introduction is missing while the texts aren't loaded, and the heading stands in for it,
    // so the description is never undefined.
    return { heading, title, description: themeIntroductions?.[collection.theme.value] ?? heading }
  }
  const { year, season } = collection
  const heading = periodHeading(year, season)
  if (!season) {
    return {
      heading,
      title: `${heading}: список сериалов и фильмов`,
      description: `Аниме ${year} года: сериалы, фильмы и ONA, которые начали выходить в ${year} году. Тайтлы отсортированы по популярности, у каждого есть описание, жанры и оценка.`,
    }
  }
  return {
    heading,
    title: `${heading}: все тайтлы сезона`,
    description: `Аниме ${season.adjective} сезона ${year} года: премьеры и продолжения, которые начали выходить ${season.adverb} ${year} года. Тайтлы отсортированы по популярности.`,
  }
}

/**
 * The number picks the form of the noun: 1 тайтл, 2 тайтла, 5 тайтлов.
 */
export function formatTitleCount(count: number): string {
  return `${count} ${russianPlural(count, { one: 'тайтл', few: 'тайтла', many: 'тайтлов' })}`
}

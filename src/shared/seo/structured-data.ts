import { siteThemes } from '@/shared/ui/theme/themes'
import { siteUrl } from '../urls/site-url'
import { pageSeoTexts } from './page-metadata'
import { siteIdentity } from './site-identity'

/** A schema.org object (JSON-LD). */
export type StructuredData = Readonly<Record<string, unknown>>

export const schemaContext = { '@context': 'https://schema.org' }
const { name, domain, language, socials } = siteIdentity

/**
 * Steps go from the site's root to the current page. Positions count from 1, so the first of two
 * steps gets 1 and the second 2.
 */
export function breadcrumbs(steps: readonly { name: string; item: string }[]): StructuredData {
  return {
    ...schemaContext,
    '@type': 'BreadcrumbList',
    itemListElement: steps.map((step, index) => ({
      '@type': 'ListItem',
      position: index + 1,
      ...step,
    })),
  }
}

/**
 * `isPartOf` only points to the site's object, which `siteStructuredData` defines.
 */
export function webPageStructuredData(
  path: string,
  title: string,
  description: string,
  origin: string,
): StructuredData[] {
  const root = siteUrl('/', origin)
  const url = siteUrl(path, origin)
  return [
    {
      ...schemaContext,
      '@type': 'WebPage',
      '@id': `${url}#page`,
      name: title,
      url,
      description,
      inLanguage: language,
      isPartOf: { '@id': `${root}#website` },
    },
    breadcrumbs([
      { name, item: root },
      { name: title, item: url },
    ]),
  ]
}

export function siteStructuredData(origin: string): StructuredData[] {
  const root = siteUrl('/', origin)
  const { description } = pageSeoTexts['/about']
  return [
    {
      ...schemaContext,
      '@type': 'Organization',
      '@id': `${root}#organization`,
      name,
      url: root,
      description,
      logo: siteUrl(siteThemes.default.logo, origin),
      sameAs: [socials.telegram.url, socials.instagram.url],
    },
    {
      ...schemaContext,
      '@type': 'WebSite',
      '@id': `${root}#website`,
      name,
      alternateName: domain,
      url: root,
      description,
      inLanguage: language,
      publisher: { '@id': `${root}#organization` },
    },
  ]
}

/**
 * Includes the site's objects, because `headElements` adds them by itself only on the home page,
 * and this page refers to both of them.
 */
export function aboutPageStructuredData(origin: string): StructuredData[] {
  const root = siteUrl('/', origin)
  const url = siteUrl('/about', origin)
  const { title, description } = pageSeoTexts['/about']
  return [
    ...siteStructuredData(origin),
    {
      ...schemaContext,
      '@type': 'AboutPage',
      '@id': `${url}#page`,
      name: title,
      url,
      description,
      inLanguage: language,
      mainEntity: { '@id': `${root}#organization` },
      isPartOf: { '@id': `${root}#website` },
    },
    breadcrumbs([
      { name, item: root },
      { name: 'О проекте', item: url },
    ]),
  ]
}

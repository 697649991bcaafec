import { useEffect } from 'react'
import { useLocation } from 'react-router'
import { siteOrigin } from '@/shared/env'
import { trackPageView } from '@/shared/session/analytics'
import { siteUrl } from '../urls/site-url'
import { siteIdentity } from './site-identity'
import { type StructuredData, siteStructuredData } from './structured-data'

/** What one page says of itself in the document's head. */
export interface SeoMetadata {
  /** Without the site's name. Null or empty means the site's own title. */
  title: string | null
  description: string
  /** Whether search engines may show the page. */
  indexable: boolean
  /** The page's one proper address on the site; the current one when absent. */
  path?: string | undefined
  /** The picture of link previews, on the site or elsewhere; the site's own when there is none. */
  image?: string | null | undefined
  /** What kind of thing the page is about, in the words of Open Graph. */
  type?: string | undefined
  structuredData?: ((origin: string) => StructuredData[]) | undefined
}

/** An element of the head that belongs to the page. With a null value the page has no such element. */
interface HeadElement {
  tag: 'meta' | 'link' | 'script'
  /** The attribute that tells the element from its neighbours. */
  key: readonly [name: string, value: string]
  value: string | null
}

export const defaultDocumentTitle = 'Vantik — аниме онлайн, подборки и новые серии'
const socialPreview = '/social-preview.png'

export const notFoundSeo: SeoMetadata = {
  title: 'Страница не найдена',
  description: 'Страница не найдена.',
  indexable: false,
}

export function formatDocumentTitle(title: string | null): string {
  return title ? `${title} | ${siteIdentity.name}` : defaultDocumentTitle
}

/** JSON that no text in it can end the script element around it. */
export function serializeStructuredData(value: unknown): string {
  return JSON.stringify(value).replaceAll('<', '\\u003c')
}

function canonicalUrl(seo: SeoMetadata, pathname: string): string {
  const path = seo.path ?? pathname
  return siteUrl(path === '/' ? path : path.replace(/\/+$/, ''), siteOrigin())
}

/** The one list of what a page's head holds. The server writes it as text, `applySeo` into the document. */
export function headElements(seo: SeoMetadata, pathname: string): HeadElement[] {
  const { title, description, indexable, image, type = 'website', structuredData } = seo
  const origin = siteOrigin()
  const url = canonicalUrl(seo, pathname)
  const fullTitle = formatDocumentTitle(title)
  const imageUrl = new URL(image ?? socialPreview, origin).href
  const imageText = title || siteIdentity.name
  const named = (name: string, value: string): HeadElement => {
    return { tag: 'meta', key: ['name', name], value }
  }
  const property = (name: string, value: string | null): HeadElement => {
    return { tag: 'meta', key: ['property', name], value }
  }
  const script = (name: string, data: StructuredData[] | null | undefined): HeadElement => {
    return {
      tag: 'script',
      key: ['data-seo', name],
      value: data ? serializeStructuredData(data) : null,
    }
  }
  return [
    named('description', description),
    named('robots', indexable ? 'index,follow' : 'noindex,follow'),
    property('og:title', fullTitle),
    property('og:description', description),
    property('og:type', type),
    property('og:url', url),
    { tag: 'link', key: ['rel', 'canonical'], value: indexable ? url : null },
    property('og:image', imageUrl),
    property('og:image:alt', image ? imageText : 'Vantik — каталог аниме'),
    property('og:image:width', image ? null : '1200'),
    property('og:image:height', image ? null : '630'),
    property('og:image:type', null),
    named('twitter:card', image ? 'summary' : 'summary_large_image'),
    named('twitter:title', fullTitle),
    named('twitter:description', description),
    named('twitter:image', imageUrl),
    named('twitter:image:alt', image ? imageText : 'Логотип Vantik'),
    script(
      'website',
      indexable && new URL(url).pathname === '/' ? siteStructuredData(origin) : null,
    ),
    script('page', indexable ? structuredData?.(origin) : null),
  ]
}

/** The attribute that carries an element's value; a script carries it as its text. */
const valueAttribute = { meta: 'content', link: 'href' } as const

function writeHeadElement({ tag, key: [name, key], value }: HeadElement): void {
  const present = document.head.querySelector(`${tag}[${name}="${key}"]`)
  if (value === null) {
    present?.remove()
    return
  }
  const element = present ?? document.createElement(tag)
  if (tag === 'script') {
    element.setAttribute('type', 'application/ld+json')
    element.textContent = value
  } else {
    element.setAttribute(valueAttribute[tag], value)
  }
  if (present) return
  element.setAttribute(name, key)
  document.head.append(element)
}

export function setDocumentTitle(title: string | null): void {
  document.title = formatDocumentTitle(title)
}

/** Writes the whole head of the page on screen. */
export function applySeo(seo: SeoMetadata): void {
  const { pathname } = location
  setDocumentTitle(seo.title)
  for (const element of headElements(seo, pathname)) writeHeadElement(element)
  trackPageView(seo.indexable ? canonicalUrl(seo, pathname) : null)
}

/** For a page whose title depends on its data, while the rest of its head is the address's. */
export function useDocumentTitle(title: string | null): void {
  const { pathname } = useLocation()
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new address has overwritten the title
  useEffect(() => setDocumentTitle(title), [title, pathname])
}

/**
 * The head of a page that tells of its data, not of its address. The caller keeps `seo` the same while it says
 * the same.
 */
export function usePageSeo(seo: SeoMetadata): void {
  const { pathname, search } = useLocation()
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new address has overwritten the head
  useEffect(() => applySeo(seo), [seo, pathname, search])
}

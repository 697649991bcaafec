import { useEffect } from 'react'
import { useLocation } from 'react-router'
import { siteOrigin } from '@/shared/env'
import { trackPageView } from '@/shared/session/analytics'
import { siteUrl } from '../urls/site-url'
import { siteIdentity } from './site-identity'
import { type StructuredData, siteStructuredData } from './structured-data'

/** The SEO metadata of a page. */
export interface SeoMetadata {
  /** Without the site's name, which is appended. Null or empty for the site's default title. */
  title: string | null
  description: string
  indexable: boolean
  /** The canonical path, by default the current one. */
  path?: string | undefined
  /** The image of link previews. There is a default for the site. */
  image?: string | null | undefined
  /** The Open Graph type. */
  type?: string | undefined
  structuredData?: ((origin: string) => StructuredData[]) | undefined
}

/** Null values remove the element. */
interface HeadElement {
  tag: 'meta' | 'link' | 'script'
  /** The attribute that identifies the element. */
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

/** Escapes `<`, so that no text can close the surrounding script element. */
export function serializeStructuredData(value: unknown): string {
  return JSON.stringify(value).replaceAll('<', '\\u003c')
}

function canonicalUrl(seo: SeoMetadata, pathname: string): string {
  const path = seo.path ?? pathname
  return siteUrl(path === '/' ? path : path.replace(/\/+$/, ''), siteOrigin())
}

/** Shared by server rendering and `applySeo`. */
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

/** Scripts have their value as text instead. */
const valueAttribute = { meta: 'content', link: 'href' } as const

function writeHeadElement({ tag, key: [name, key], value }: HeadElement): void {
  const existing = document.head.querySelector(`${tag}[${name}="${key}"]`)
  if (value === null) {
    existing?.remove()
    return
  }
  const element = existing ?? document.createElement(tag)
  if (tag === 'script') {
    element.setAttribute('type', 'application/ld+json')
    element.textContent = value
  } else {
    element.setAttribute(valueAttribute[tag], value)
  }
  if (existing) return
  element.setAttribute(name, key)
  document.head.append(element)
}

export function setDocumentTitle(title: string | null): void {
  document.title = formatDocumentTitle(title)
}

/** Updates the document head for the current page. */
export function applySeo(seo: SeoMetadata): void {
  const { pathname } = location
  setDocumentTitle(seo.title)
  for (const element of headElements(seo, pathname)) writeHeadElement(element)
  trackPageView(seo.indexable ? canonicalUrl(seo, pathname) : null)
}

/** For pages whose title depends on their data. The route defines the other metadata. */
export function useDocumentTitle(title: string | null): void {
  const { pathname } = useLocation()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the route's title overwrites it after each navigation
  useEffect(() => setDocumentTitle(title), [title, pathname])
}

/** For pages whose metadata depends on their data. Memoize `seo`. */
export function usePageSeo(seo: SeoMetadata): void {
  const { pathname, search } = useLocation()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the route's metadata overwrites it after each navigation
  useEffect(() => applySeo(seo), [seo, pathname, search])
}

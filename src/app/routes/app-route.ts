import type { Params } from 'react-router'
import type { PageData } from '@/shared/contracts/page-bootstrap.contract'
import type { RouteHead } from '../seo/route-seo'
import type { LazyPage } from './lazy-page'

/** Null for the site's own title. Administrators may see another title than everybody else. */
type RouteTitle =
  string | null | ((parameters: Params) => string) | { public: string; administrator: string }

export type ServerPageKind = PageData['kind'] | 'not-found'

/** `bare` has no header and footer, `fullscreen` only the header. */
export type LayoutKind = 'bare' | 'fullscreen' | 'default'

export interface AppRoute {
  path: string
  page: LazyPage
  title: RouteTitle
  /** The data for server rendering. Pages without it depend on the viewer and are rendered in the browser only. */
  kind?: ServerPageKind
  layout?: LayoutKind
  /** SEO metadata beyond the title. Without it search engines don't index the page. */
  head?: RouteHead
  /** The metadata contains the introduction of a genre or theme, which is lazily loaded. */
  hasIntroduction?: boolean
  /** The page sets its metadata itself from its data, with `applySeo`. */
  writesOwnHead?: boolean
}

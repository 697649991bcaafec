import type { Params } from 'react-router'
import type { PageData } from '@/shared/contracts/page-bootstrap.contract'
import type { RouteHead } from '../seo/route-seo'
import type { LazyPage } from './lazy-page'

/** A page's own title; null leaves the site's. Administrators may read another one than everybody else. */
type RouteTitle =
  string | null | ((parameters: Params) => string) | { public: string; administrator: string }

export type ServerPageKind = PageData['kind'] | 'not-found'

/** What surrounds a page: nothing, the header alone, or header and footer. */
export type LayoutKind = 'bare' | 'fullscreen' | 'default'

export interface AppRoute {
  path: string
  page: LazyPage
  title: RouteTitle
  /** What the server draws the first page from. Without it only the browser can: the page depends on who looks. */
  kind?: ServerPageKind
  /** The default one when absent. */
  layout?: LayoutKind
  /** What else the address says in the head. Without it search engines don't list the page. */
  head?: RouteHead
  /** The head tells of a genre or a theme. */
  hasIntroduction?: boolean
  /** The page tells in the head what it shows, and the address leaves it alone (`applySeo`). */
  writesOwnHead?: boolean
}

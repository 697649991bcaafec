import { Suspense } from 'react'
import { Route, Routes } from 'react-router'
import { LinkPrefetch } from '../navigation/link-prefetch'
import { PageReady } from './page-ready'
import { appRoutes } from './route-table'

const routes = appRoutes.map(({ path, page }) => (
  <Route key={path} path={path} element={page.element} />
))

/**
 * The current page. Nothing in it suspends: the Suspense boundary lets React hydrate the header before the page, and
 * lets the server detect that a page has thrown.
 */
export function AppRoutes() {
  return (
    <Suspense>
      <Routes>{routes}</Routes>
      <PageReady />
      <LinkPrefetch />
    </Suspense>
  )
}

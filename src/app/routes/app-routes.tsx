import { Suspense } from 'react'
import { Route, Routes } from 'react-router'
import { LinkPrefetch } from '../navigation/link-prefetch'
import { PageReady } from './page-ready'
import { appRoutes } from './route-table'

const routes = appRoutes.map(({ path, page }) => (
  <Route key={path} path={path} element={page.element} />
))

/**
 * The page of the current address. Nothing in it suspends: the boundary lets React take over the server's markup in
 * steps, the header first, and lets the server find out that a page has thrown.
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

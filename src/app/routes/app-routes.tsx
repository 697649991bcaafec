import { Suspense } from 'react'
import { Route, Routes } from 'react-router'
import { PageLoadingScreen } from '../layout/page-loading-screen'
import { PageReady } from './page-ready'
import { appRoutes } from './route-table'

const routes = appRoutes.map(({ path, page }) => (
  <Route key={path} path={path} element={page.element} />
))

/** The page of the current address. */
export function AppRoutes() {
  return (
    <Suspense fallback={<PageLoadingScreen />}>
      <Routes>{routes}</Routes>
      <PageReady />
    </Suspense>
  )
}

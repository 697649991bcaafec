import { onDemand, useLoaded } from '@/shared/ui/on-demand/on-demand'
import { matchRoute } from '../routes/route-table'
import type { Introductions } from './route-seo'

const introductions = onDemand(() => import('@/shared/contracts/tables/catalog-introductions'))

/** The introductions of genres and themes, loaded once a page needs them. */
export function useIntroductions(pathname: string): Introductions | undefined {
  return useLoaded(introductions, matchRoute(pathname).route.hasIntroduction === true)
}

import { pathParameters } from '@/shared/places/path-parameters'
import { onDemand, useLoaded } from '@/shared/ui/on-demand/on-demand'
import type { Introductions } from './seo-for-path'

const introductions = onDemand(() => import('@/shared/contracts/tables/catalog-introductions'))

/** The introductions of genres and themes, once an address has needed them. */
export function useIntroductions(pathname: string): Introductions | undefined {
  const needed = ['/genre/:genre', '/themes/:theme'].some((path) => pathParameters(path, pathname))
  return useLoaded(introductions, needed)
}

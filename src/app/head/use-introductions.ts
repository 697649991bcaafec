import { useEffect, useState } from 'react'
import { pathParameters } from '@/shared/places/path-parameters'
import type { Introductions } from './seo-for-path'

/** The introductions of genres and themes, once an address has needed them. */
export function useIntroductions(pathname: string): Introductions | undefined {
  const [introductions, setIntroductions] = useState<Introductions>()
  const needed = ['/genre/:genre', '/themes/:theme'].some((path) => pathParameters(path, pathname))
  useEffect(() => {
    if (!needed || introductions) return
    // The page shows the same texts: if they can't be loaded it says so, and the head keeps its plain words.
    import('@/shared/contracts/tables/catalog-introductions').then(setIntroductions, () => {})
  }, [needed, introductions])
  return introductions
}

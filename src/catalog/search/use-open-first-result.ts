import { useEffect, useEffectEvent, useState } from 'react'

interface FirstFind {
  query: string
  /** The first result's page. Absent until it is known which one is first. */
  path: string | null | undefined
  open: (path: string) => void
}

/**
 * Enter opens the first result as soon as it has loaded, unless the viewer types on or cancels. There is no page of
 * results.
 */
export function useOpenFirstResult({ query, path, open }: FirstFind) {
  const [entered, setEntered] = useState<string | null>(null)
  const found = entered === query ? path : null
  const openFound = useEffectEvent(open)
  useEffect(() => {
    if (!found) return
    setEntered(null)
    openFound(found)
  }, [found])
  return { enter: setEntered, cancel: () => setEntered(null) }
}

import { useEffect, useEffectEvent, useState } from 'react'

interface FirstFind {
  query: string
  /** Where the first find leads. There is none until it is known which one that is. */
  path: string | null | undefined
  open: (path: string) => void
}

/**
 * There is no page of results that Enter could lead to: it opens the first find, as soon as that is there. Not if one
 * has typed on meanwhile, or if it is cancelled.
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

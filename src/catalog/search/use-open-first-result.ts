import { useEffect, useEffectEvent, useState } from 'react'

interface FirstResult {
  query: string
  /** The first result's page. Absent until it is known which one is first. */
  path: string | null | undefined
  open: (path: string) => void
}

/**
 * Enter opens the first result as soon as it has loaded, unless the viewer types on or cancels. There is no page of
 * results.
 */
export function useOpenFirstResult({ query, path, open }: FirstResult) {
  const [submittedQuery, setSubmittedQuery] = useState<string | null>(null)
  const resultPath = submittedQuery === query ? path : null
  const openResult = useEffectEvent(open)
  useEffect(() => {
    if (!resultPath) return
    setSubmittedQuery(null)
    openResult(resultPath)
  }, [resultPath])
  return { enter: setSubmittedQuery, cancel: () => setSubmittedQuery(null) }
}

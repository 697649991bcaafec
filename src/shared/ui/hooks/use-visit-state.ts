import { useLocation, useNavigate } from 'react-router'

/** What an entry of the browser's history keeps of its page. */
interface Visit<Value> {
  chosen: Value
  /** When the document was loaded in which it was chosen. */
  documentTime: number
}

const documentTime = performance.timeOrigin

/**
 * What a viewer chooses on a page belongs to the visit: another page begins without it, and the way back finds it again.
 * The browser keeps it even when the page is loaded anew, but the server's page knows nothing of it.
 *
 * A choice may change the query of the address along with it.
 */
export function useVisitState<Value>(initial: Value) {
  const { search, hash, state } = useLocation()
  const navigate = useNavigate()
  const visit = state as Visit<Value> | null
  const chosen = visit?.documentTime === documentTime ? visit.chosen : initial

  function choose(next: Value, nextSearch = search): void {
    const changed: Visit<Value> = { chosen: next, documentTime }
    navigate({ search: nextSearch, hash }, { replace: true, state: changed })
  }
  return [chosen, choose] as const
}

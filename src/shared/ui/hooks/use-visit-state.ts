import { useLocation, useNavigate } from 'react-router'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { currentVisitor } from '../visit-places'

/** What an entry of the browser's history keeps of its page. */
interface Visit<Value> {
  chosen: Value
  /** In whose time at this document. */
  visitor: number
  /** Who chose it, and in which release of the site: another one may offer other choices. */
  origin: string
}

/**
 * What a viewer chooses on a page belongs to the visit: another page begins without it, and the way back finds it again.
 * The browser keeps it even when the page is loaded anew. Then it counts once it is known that the same person looks,
 * and so never while the server's markup, which knows nothing of it, is being taken over.
 *
 * A choice may change the query of the address along with it.
 */
export function useVisitState<Value>(initial: Value) {
  const { search, hash, state } = useLocation()
  const navigate = useNavigate()
  const { status, user } = useAuthSession()
  const visitor = currentVisitor()
  const origin = `${import.meta.url} ${user?.id}`
  const visit = state as Visit<Value> | null
  const isOwn = visit?.visitor === visitor || (status !== 'loading' && visit?.origin === origin)

  function choose(next: Value, nextSearch = search): void {
    const changed: Visit<Value> = { chosen: next, visitor, origin }
    navigate({ search: nextSearch, hash }, { replace: true, state: changed })
  }
  return [visit && isOwn ? visit.chosen : initial, choose] as const
}

import { useLocation, useNavigate } from 'react-router'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { currentVisitor } from '../visit-memory'

const release = import.meta.url

/** What an entry of the browser's history keeps of its page. */
interface Visit<Value> {
  chosen: Value
  /** In whose time at this document. */
  visitor: number
  /** Who chose it, unless it was a guest, who may have signed in since. */
  viewerId: string | undefined
  /** In which release of the site: another one may offer other choices. */
  release: string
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
  const visit = state as Visit<Value> | null
  const isSamePerson = !visit?.viewerId || visit.viewerId === user?.id
  const isKept = status !== 'loading' && visit?.release === release && isSamePerson
  const isOwn = visit?.visitor === visitor || isKept

  function choose(next: Value, nextSearch = search): void {
    const changed: Visit<Value> = { chosen: next, visitor, viewerId: user?.id, release }
    navigate({ search: nextSearch, hash }, { replace: true, state: changed })
  }
  return [visit && isOwn ? visit.chosen : initial, choose] as const
}

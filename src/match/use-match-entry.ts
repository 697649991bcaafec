/*
 * Runs one request to create or join a match session, checks that the answer fits the signed-in
 * user, and goes to the session's page. The operation is scoped to the user's id.
 */
import { useState } from 'react'
import { useNavigate } from 'react-router'
import type { MatchSession } from '@/shared/contracts/match.contract'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { createMatchSession, joinMatchSession } from './match-api'

type MatchEntry = { type: 'create' } | { type: 'join'; code: string }

/** Creates or joins a session, then opens its page. */
export function useMatchEntry() {
  const session = useAuthSession()
  const navigate = useNavigate()
  const { run, pending } = useScopedOperation(session.user?.id ?? null)
  // Remembers which of the two actions was started last. It isn't cleared afterwards; `pending`
  // hides it when nothing is running.
  const [kind, setKind] = useState<MatchEntry['type'] | null>(null)

  async function openSession(entry: MatchEntry, signal: AbortSignal): Promise<MatchSession> {
    const { id } = requireSessionUser(session)
    const isOwn = entry.type === 'create'
    const opened = isOwn
      ? await createMatchSession(signal)
      : await joinMatchSession(entry.code, signal)
    // The creator must be this user in a new session, the partner in a joined one. A mismatch
    // throws, so `run` doesn't get a session to navigate to.
    if ((isOwn ? opened.creator_id : opened.partner_id) === id) return opened
    throw new TypeError('Match session does not belong to its initiating account')
  }

  function enter(entry: MatchEntry): void {
    setKind(entry.type)
    void run(
      (signal) => openSession(entry, signal),
      ({ id }) => navigate(`/match/${encodeURIComponent(id)}`),
    )
  }
  return { enter, pending: pending ? kind : null }
}

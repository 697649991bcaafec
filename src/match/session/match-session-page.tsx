/*
 * Opens a session for a signed-in user and picks the screen for its state. The hook's result is
 * passed down whole: to the swipe view while cards are being voted on, otherwise to SessionScreen,
 * which chooses between error, results, invitation and loading. The match overlay is drawn beside
 * either of them, so a change of screen doesn't remove it.
 */
import { HeartHandshake } from 'lucide-react'
import { useParams } from 'react-router'
import { AuthGuard } from '@/shared/session/auth-guard'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { RetryPanel } from '@/shared/ui/feedback/retry-panel'
import { StatusScreen } from '@/shared/ui/feedback/status-screen'
import { MatchFoundOverlay } from './match-found-overlay'
import { MatchInviteCard } from './match-invite-card'
import { MatchLoading } from './match-loading'
import { MatchResults } from './match-results'
import { MatchSwipeView } from './match-swipe-view'
import { type RunningMatchSession, useMatchSession } from './use-match-session'
import '../match.css'

export function MatchSessionPage() {
  const { id } = useParams()
  // The view is keyed by user and session id. When either changes it is mounted anew, so no votes
  // or matches carry over from the previous session.
  const { user } = useAuthSession()
  return (
    <AuthGuard title="Совместный подбор" description="Войдите, чтобы участвовать в сессии">
      {user && id && <MatchSessionView key={`${user.id}:${id}`} sessionId={id} userId={user.id} />}
    </AuthGuard>
  )
}

function MatchSessionView({ sessionId, userId }: { sessionId: string; userId: string }) {
  const match = useMatchSession(sessionId, userId)
  const { phase, sessionError, matchFlash } = match
  // An error ends swiping even though the phase stays the same, and SessionScreen then shows it.
  const isSwiping = phase === 'swiping' && sessionError === null
  // The status region stays mounted while it is empty, so that a screen reader can announce the
  // overlay put into it.
  return (
    <>
      {isSwiping ? (
        <MatchSwipeView match={match} isCovered={matchFlash !== null} />
      ) : (
        <div className="min-h-0 flex-1 overflow-y-auto">
          <SessionScreen match={match} />
        </div>
      )}
      <div role="status">
        {matchFlash && <MatchFoundOverlay key={matchFlash.anilist_id} match={matchFlash} />}
      </div>
    </>
  )
}

function SessionScreen({ match }: { match: RunningMatchSession }) {
  const { phase, session, sessionError, matches } = match
  // The order matters: an error hides even the results. What falls through to the loading screen
  // is the loading phase, or a waiting phase without a session.
  if (sessionError !== null) return <MatchConnectionError message={sessionError} />
  if (phase === 'results') return <MatchResults matches={matches} />
  if (phase === 'waiting' && session) return <MatchInviteCard session={session} />
  return (
    <StatusScreen>
      <MatchLoading text="Загрузка сессии..." />
    </StatusScreen>
  )
}

function MatchConnectionError({ message }: { message: string }) {
  // Retrying reloads the page, which drops the state in memory and starts the connection from the
  // beginning.
  return (
    <StatusScreen>
      <RetryPanel
        icon={HeartHandshake}
        title="Не удалось подключиться"
        description={message}
        action="Повторить подключение"
        onRetry={() => location.reload()}
        secondaryAction={{ kind: 'link', to: '/match', label: 'Новая сессия' }}
      />
    </StatusScreen>
  )
}

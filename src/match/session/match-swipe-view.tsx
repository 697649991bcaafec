/*
 * Shows the shared queue as a stack of cards and turns swipes and button presses into votes. A
 * choice first starts the card's exit; when that is complete, the vote goes to the session and the
 * next card waits until it is confirmed. Waiting texts, the status bar and the end screen are
 * derived from the session, so the choice in flight is the one piece of state kept here.
 */
import { CircleAlert, Heart, HeartHandshake, ListChecks, RefreshCw, X } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { StatusActions, StatusPanel, StatusScreen } from '@/shared/ui/feedback/status-screen'
import { CardStack } from '../deck/card-stack'
import { SwipeButtons } from '../deck/swipe-buttons'
import { MatchLoading } from './match-loading'
import type { RunningMatchSession } from './use-match-session'

interface MatchSwipeViewProps {
  /**
   * The whole result of useMatchSession, handed on to the helpers below.
   */
  match: RunningMatchSession
  /** An overlay is open, so the cards can't be voted on. */
  isCovered: boolean
}

/** The shared queue, card by card. A vote is sent once its card has flown off. */
export function MatchSwipeView({ match, isCovered }: MatchSwipeViewProps) {
  const { currentAnime, nextAnime, queueError, pendingVote, finishing } = match
  // The id ties the choice to its card. When another card becomes current, the choice no longer
  // counts and the new card doesn't fly off with it.
  const [choice, setChoice] = useState<{ animeId: number; liked: boolean } | null>(null)
  // A choice ends with its card, even if the queue moves on without it.
  const leaving = choice?.animeId === currentAnime?.id ? choice : null
  // Also decides whether voting is blocked, so a new reason to wait needs a text in
  // describeWaiting.
  const waitText = describeWaiting(match)

  // An error takes the whole screen even if cards are left. An empty queue counts as the end when
  // nothing is loading and no queue is awaited; otherwise the stack stays and shows the waiting
  // text.
  if (queueError || (!currentAnime && !match.queueLoading && !match.waitingForSync)) {
    return <QueueEnd match={match} />
  }
  function choose(liked: boolean): void {
    // Swipes and both buttons end up here. A second choice during the exit is ignored, so a card
    // gets one vote.
    if (leaving || !currentAnime || waitText || isCovered) return
    setChoice({ animeId: currentAnime.id, liked })
  }
  function completeExit(): void {
    setChoice(null)
    // Uses the choice of this render, which setChoice above doesn't change. If the session began
    // to finish during the exit, the vote is dropped.
    if (leaving && !finishing) match.vote(leaving.animeId, leaving.liked)
  }
  // The same conditions as in choose, except for a missing card, so the controls look as they
  // behave.
  const isDisabled = leaving !== null || waitText !== null || isCovered
  // While a vote is pending the stack gets no current card, so the card that has flown off doesn't
  // return before the confirmation.
  return (
    <main className="deck">
      <h1 className="sr-only">Совместный подбор</h1>
      <SessionStatusBar match={match} isLeaving={leaving !== null} />
      <CardStack
        current={pendingVote === null ? currentAnime : null}
        next={nextAnime}
        swipeDir={leaving && (leaving.liked ? 'right' : 'left')}
        disabled={isDisabled}
        rightOverlayLabel="НРАВИТСЯ ♥"
        isDetailed
        onSwipe={(direction) => choose(direction === 'right')}
        onExitComplete={completeExit}
      >
        {waitText && (
          <MatchLoading text={waitText}>
            {match.connectedCount === 1 && (
              <p className="type-meta">
                <HeartHandshake className="icon icon-sm" />
                Подключено: {match.connectedCount}/2
              </p>
            )}
          </MatchLoading>
        )}
      </CardStack>
      <SwipeButtons
        disabled={isDisabled}
        buttons={[
          {
            caption: 'Пропуск',
            name: 'Пропустить аниме',
            icon: X,
            direction: 'left',
            onClick: () => choose(false),
          },
          {
            caption: 'Нравится',
            icon: Heart,
            iconClassName: 'main',
            direction: 'right',
            onClick: () => choose(true),
          },
        ]}
      />
    </main>
  )
}

/** Why no card can be voted on, or null. */
function describeWaiting(match: RunningMatchSession): string | null {
  // The first reason that applies wins, from the most specific to the most general. A pending vote
  // is named even if a queue is loading at the same time.
  const { connectedCount } = match
  if (match.finishing) return 'Завершение подбора...'
  if (match.pendingVote !== null) return 'Сохранение выбора...'
  // A load counts as a reason to wait even when the queue still has cards.
  if (!match.queueLoading && !match.waitingForSync) return null
  if (connectedCount === null) return 'Подключение к сессии...'
  // With one member connected the wait is for the other; with both, it is for the cards.
  return connectedCount < 2 ? 'Ожидание второго участника...' : 'Загрузка рекомендаций…'
}

function SessionStatusBar({
  match,
  isLeaving,
}: {
  match: RunningMatchSession
  /**
   * During the exit the vote hasn't been sent yet, so the finish button is marked as disabled
   * until it has.
   */
  isLeaving: boolean
}) {
  const { connectedCount, matches, finishing, finish } = match
  const areBothConnected = connectedCount === 2
  // Used when the two aren't both connected. Null means that the server hasn't sent a count yet,
  // while 0 or 1 means that somebody is absent.
  const presence = connectedCount === null ? 'Подключение...' : 'Ожидание...'
  return (
    <div className="deck-top">
      <span role="status">
        <i className={`dot animate-pulse ${areBothConnected ? 'bg-success' : 'bg-warning'}`} />
        {areBothConnected ? 'Оба онлайн' : presence}
      </span>
      {matches.length > 0 && (
        <span>
          <Heart className="icon icon-sm solid text-like" />
          <b className="num">{countMatches(matches.length)}</b>
        </span>
      )}
      <Button variant="secondary" size="sm" aria-disabled={isLeaving || finishing} onClick={finish}>
        Завершить
      </Button>
    </div>
  )
}

function countMatches(count: number): string {
  if (count === 1) return '1 мэтч'
  return `${count} мэтч${count < 5 ? 'а' : 'ей'}`
}

/** The queue is empty, or the recommendations couldn't be loaded. */
function QueueEnd({ match }: { match: RunningMatchSession }) {
  // Both cases offer the same two actions and differ in text, icon and role. The alert role is
  // kept for the failure, since a finished queue is no error.
  const { queueError, finishing, finish, reloadQueue } = match
  const text = queueError
    ? {
        title: 'Не удалось загрузить рекомендации',
        description:
          'Попробуйте загрузить рекомендации ещё раз или завершите подбор, чтобы увидеть совпадения.',
      }
    : {
        title: 'Очередь закончилась',
        description:
          'Обновите рекомендации или завершите подбор, чтобы посмотреть ваши совпадения.',
      }
  // Both buttons are disabled while the session finishes, so neither a reload nor a second finish
  // can start from here.
  return (
    <StatusScreen>
      <StatusPanel
        icon={queueError ? CircleAlert : ListChecks}
        role={queueError ? 'alert' : undefined}
        {...text}
        actions={
          <StatusActions
            primary={{
              kind: 'button',
              icon: RefreshCw,
              label: 'Обновить рекомендации',
              disabled: finishing,
              onClick: reloadQueue,
            }}
            secondary={{
              kind: 'button',
              label: finishing ? 'Завершение...' : 'Завершить подбор',
              labelAlternatives: ['Завершение...', 'Завершить подбор'],
              disabled: finishing,
              onClick: finish,
            }}
          />
        }
      />
    </StatusScreen>
  )
}

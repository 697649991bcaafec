/*
 * Loads one page of the ranking for the given selection and shows the viewer's own place, the
 * entries, the page buttons and, for guests, an invitation to sign in. Session failure, loading
 * and query failure are handled first, in this order, so the rest can rely on data. The selection
 * lives in the parent: the buttons just pass it a new offset.
 */
import { useQuery } from '@tanstack/react-query'
import { Link, useLocation } from 'react-router'
import { describeError } from '@/shared/api/errors/error-messages'
import type { GameLeaderboardPage } from '@/shared/contracts/games.contract'
import { gameClientConfig } from '@/shared/contracts/tables/game'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { signInPathFrom } from '@/shared/urls/sign-in-redirect'
import { type LeaderboardSelection, leaderboardQuery } from '../games-api'
import { GameLeaderboardRow } from './leaderboard-row'

const pageSize = gameClientConfig.leaderboardPageSize

interface LeaderboardPageProps {
  selection: LeaderboardSelection
  /**
   * Gets the absolute offset of the page, not a page number.
   */
  onTurn: (offset: number) => void
}

export function LeaderboardPage({ selection, onTurn }: LeaderboardPageProps) {
  const session = useAuthSession()
  const { status } = session
  const ranking = useQuery(leaderboardQuery(session, selection))
  const { data, isPending, error } = ranking
  // Comes before isPending because a disabled query without data stays pending, and the loading
  // text could then stay for good.
  if (status === 'error') {
    return <p role="alert">Не удалось проверить аккаунт. Обнови страницу.</p>
  }
  if (isPending) {
    return (
      <p className="leaders-wait" role="status">
        Загрузка рейтинга…
      </p>
    )
  }
  if (error) return <QueryErrorAlert query={ranking} text={describeError} />

  // The buttons also appear past the first page when nothing follows, so the player can go back.
  // With a page size of 10, going back from offset 5 stops at 0, not at -5.
  const { offset } = selection
  return (
    <>
      <OwnPlace entry={data.own} isSignedIn={status === 'authenticated'} />
      <Entries entries={data.entries} selection={selection} />
      {(offset > 0 || data.has_more) && (
        <div className="mt-4 flex flex-wrap justify-center gap-2">
          <Button
            variant="ghost"
            disabled={offset === 0}
            onClick={() => onTurn(Math.max(0, offset - pageSize))}
          >
            Назад
          </Button>
          <Button
            variant="ghost"
            disabled={!data.has_more}
            onClick={() => onTurn(offset + pageSize)}
          >
            Дальше
          </Button>
        </div>
      )}
      {status === 'guest' && <Invitation />}
    </>
  )
}

function OwnPlace(props: { entry: GameLeaderboardPage['own']; isSignedIn: boolean }) {
  const { entry, isSignedIn } = props
  if (entry) {
    return (
      <>
        <p className="type-meta mb-2">Твоё место в общем рейтинге</p>
        <ul className="mb-4">
          <GameLeaderboardRow entry={entry} own />
        </ul>
      </>
    )
  }
  // Guests get no hint here, as the invitation below the list addresses them.
  if (!isSignedIn) return null
  return (
    <p className="mb-4">
      Начни забег в Бесконечной ночи. Проверенные очки сохраняются по ходу игры.
    </p>
  )
}

interface EntriesProps {
  entries: GameLeaderboardPage['entries']
  selection: LeaderboardSelection
}

/**
 * The rows are keyed by user_id, so a page must hold each player at most once.
 */
function Entries({ entries, selection }: EntriesProps) {
  if (entries.length === 0) {
    return (
      <div className="status" role="status">
        <p>{emptyText(selection)}</p>
      </div>
    )
  }
  return (
    <>
      <div className="leader leader-titles" aria-hidden="true">
        <span>Место</span>
        <span>Игрок</span>
        <span>Персонаж</span>
        <span>Очки</span>
        <span>Время</span>
      </div>
      <ol>
        {entries.map((entry) => (
          <GameLeaderboardRow key={entry.user_id} entry={entry} />
        ))}
      </ol>
    </>
  )
}

/**
 * A query outranks the scope: a search among followed players that finds nobody gives the text
 * about the name.
 */
function emptyText({ query, scope }: LeaderboardSelection): string {
  if (query) return 'Игрок с таким ником ещё не установил рекорд.'
  if (scope === 'following') return 'У твоих подписок пока нет рекордов.'
  return 'Пока здесь пусто. Стань первым охотником.'
}

function Invitation() {
  // Needs a router around the component, since useLocation throws without one.
  const signInPath = signInPathFrom(useLocation())
  return (
    <p className="mt-6 flex flex-wrap items-center justify-between gap-3">
      Сохраняй рекорды и следи за своим местом.
      <Button asChild variant="outline">
        <Link to={signInPath}>Войти</Link>
      </Button>
    </p>
  )
}

/*
 * Shows the ranking section with its scope buttons, player search and current page. It owns the
 * selection of scope, query and offset; the children report changes through select, and the new
 * render passes the changed selection down to the page that queries it.
 */
import { Trophy } from 'lucide-react'
import { useState } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import type { LeaderboardSelection } from '../games-api'
import { LeaderboardPage } from './leaderboard-page'
import { PlayerSearch } from './player-search'

const scopes = [
  { scope: 'global', label: 'Топ-10' },
  { scope: 'following', label: 'Подписки' },
] as const

/** Each player's best endless run, as computed by the server. */
export function GameLeaderboard() {
  // A session still loading counts as signed out, so it gets the global list.
  const isSignedIn = useAuthSession().status === 'authenticated'
  const [chosen, setChosen] = useState<LeaderboardSelection>({
    scope: 'global',
    query: '',
    offset: 0,
  })
  // The selection is kept for the next sign-in.
  const selection: LeaderboardSelection = isSignedIn ? chosen : { ...chosen, scope: 'global' }
  // The spread comes after the zero offset, so a new scope or query returns to the first page
  // while a page turn sets its own offset. From offset 20, a change of query gives 0 and a change
  // to offset 40 gives 40.
  const select = (change: Partial<LeaderboardSelection>) =>
    setChosen((before) => ({ ...before, offset: 0, ...change }))

  return (
    <section className="leaders" aria-labelledby="leaders">
      <h2 className="type-section flex items-center gap-2.5" id="leaders">
        <Trophy className="icon text-primary-text" />
        Рейтинг охотников
      </h2>
      <p className="mt-1.5 text-muted-foreground">Бесконечная ночь: лучший забег каждого игрока</p>
      <div className="my-4 flex flex-wrap justify-between gap-x-4 gap-y-2">
        {/* biome-ignore lint/a11y/useSemanticElements: two buttons are no fields of a form */}
        <div className="tabs" role="group" aria-label="Список игроков">
          {scopes.map(({ scope, label }) => (
            <button
              key={scope}
              type="button"
              className="disabled:opacity-50"
              aria-pressed={scope === selection.scope}
              disabled={scope === 'following' && !isSignedIn}
              onClick={() => select({ scope })}
            >
              {label}
            </button>
          ))}
        </div>
        <PlayerSearch onSearch={(query) => select({ query })} />
      </div>
      <LeaderboardPage selection={selection} onTurn={(offset) => select({ offset })} />
    </section>
  )
}

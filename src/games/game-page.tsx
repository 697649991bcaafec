/*
 * Shows the page of the game whose id is in the address, with its frame, introduction and
 * leaderboard. An id outside the catalog leaves only the heading, the way back and a notice.
 */
import { useParams } from 'react-router'
import { type GameCatalogEntry, gameCatalog, gameTitle } from '@/games/game-catalog'
import { BackLink } from '@/shared/ui/controls/back-link'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { GameFrame } from './game-frame'
import { GameLeaderboard } from './leaderboard/game-leaderboard'
import './games.css'

export function GamePage() {
  const { gameId = '' } = useParams()
  // The frame is keyed by this entry's id. Moving to another game therefore mounts a new frame,
  // which doesn't inherit the previous one's start count or failure.
  const game = gameCatalog.find(({ id }) => id === gameId)
  return (
    <PageContainer className="stack pt-4">
      <div>
        <div className="mb-4 flex flex-wrap items-center gap-x-5 gap-y-3">
          <BackLink to="/games">Все игры</BackLink>
          <h1 className="type-page">{gameTitle(gameId)}</h1>
        </div>
        {game ? (
          <GameFrame key={game.id} game={game} />
        ) : (
          <p role="status">Такой игры нет в каталоге.</p>
        )}
      </div>
      {game && <GameIntroduction game={game} />}
      {game && <GameLeaderboard />}
    </PageContainer>
  )
}

function GameIntroduction({ game }: { game: GameCatalogEntry }) {
  const { title, description } = game.introduction
  return (
    <section>
      <h2 className="type-title">{title}</h2>
      <p className="type-read mt-2">{description}</p>
    </section>
  )
}

/*
 * Renders the catalogue of games as a list of cards, in catalogue order, each linking to the page
 * of its game.
 */
import { ArrowUpRight, Gamepad2 } from 'lucide-react'
import { Link } from 'react-router'
import { type GameCatalogEntry, gameCatalog } from '@/games/game-catalog'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { PageContainer } from '@/shared/ui/layout/page-container'
import './games.css'

export function GamesPage() {
  return (
    <PageContainer>
      <div className="page-top">
        <h1 className="type-page flex items-center gap-3">
          <Gamepad2 className="icon" />
          Игры
        </h1>
      </div>
      <ul className="grid gap-6">
        {gameCatalog.map((game) => (
          <li key={game.id}>
            <GameCard game={game} />
          </li>
        ))}
      </ul>
    </PageContainer>
  )
}

/**
 * The whole card is one link, so the play button is only a styled span: a real button inside a
 * link would be invalid HTML. The cover has an empty alt text because the title next to it already
 * names the game for screen readers.
 */
function GameCard({ game }: { game: GameCatalogEntry }) {
  return (
    <Link className="game-card" to={`/games/${game.id}`}>
      <ResponsiveImage
        className="cover"
        src={game.cover}
        alt=""
        sizes="(min-width: 1400px) 84rem, 100vw"
        loading="eager"
      />
      <span className="chip">{game.genre}</span>
      <h2 className="type-hero">{game.title}</h2>
      <p className="type-read">{game.description}</p>
      <span className="btn btn-primary btn-lg">
        Играть
        <ArrowUpRight className="icon" />
      </span>
    </Link>
  )
}

/*
 * Shows how a session ended: a panel for no matches, or a count with a grid of posters that link
 * to the anime pages. Both outcomes offer the same two actions, a new session and the home link.
 */
import { Heart, HeartCrack } from 'lucide-react'
import { Link } from 'react-router'
import type { MatchedAnime } from '@/shared/contracts/match.contract'
import { AnimeImage, posterGridSizes } from '@/shared/ui/anime/anime-image'
import {
  homeLink,
  StatusActions,
  StatusPanel,
  StatusScreen,
} from '@/shared/ui/feedback/status-screen'
import { matchedTitle } from './matched-title'

export function MatchResults({ matches }: { matches: readonly MatchedAnime[] }) {
  // Built before the branch so that both outcomes offer the same ways out.
  const actions = (
    <StatusActions
      primary={{ kind: 'link', to: '/match', label: 'Новая сессия' }}
      secondary={homeLink}
    />
  )
  // An empty list gets a screen of its own, so the page below can rely on at least one match.
  if (matches.length === 0) {
    return (
      <StatusScreen>
        <StatusPanel
          icon={HeartCrack}
          title="Пока без совпадений"
          description="В этот раз ваши предпочтения не совпали. Начните новый подбор и попробуйте другие аниме."
          actions={actions}
        />
      </StatusScreen>
    )
  }
  // Tiles are keyed by anilist_id, so the list must hold each title once. The session reducer
  // merges matches by that id.
  return (
    <main className="page">
      <div className="status">
        <Heart className="icon solid text-like" />
        <h1 className="type-page">Есть совпадения!</h1>
        <p>Совпадений: {matches.length}. Выберите, что посмотреть вместе.</p>
        {actions}
        <ul className="matches">
          {matches.map((match) => (
            <MatchTile key={match.anilist_id} match={match} />
          ))}
        </ul>
      </div>
    </main>
  )
}

function MatchTile({ match }: { match: MatchedAnime }) {
  // The image takes its alt from title alone and is left unnamed when that is null. The caption
  // below falls back to the other languages.
  const { anilist_id: id, image, title } = match
  return (
    <li>
      <Link to={`/anime/${id}`}>
        <span className="poster block">
          <AnimeImage src={image} alt={title ?? ''} sizes={posterGridSizes} loading="lazy" />
        </span>
        <b className="type-card clamp-2">{matchedTitle(match)}</b>
      </Link>
    </li>
  )
}

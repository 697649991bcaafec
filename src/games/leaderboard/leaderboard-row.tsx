/*
 * Renders one ranking entry as a list item with rank, player link, hero, score and run time. The
 * same row serves the list and the viewer's own place, which gets an extra class and a chip.
 */
import { clsx } from 'clsx'
import { Link } from 'react-router'
import { gameHeroes } from '@/games/game-catalog'
import type { GameRankEntry } from '@/shared/contracts/games.contract'
import { gameClientConfig } from '@/shared/contracts/tables/game'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { formatRuNumber } from '@/shared/ui/text/format-number'
import { profilePath } from '@/shared/urls/user-paths'

/** Formats steps as minutes and seconds: 3725 steps are 1:02. */
function formatRunTime(ticks: number): string {
  const seconds = Math.floor(ticks / gameClientConfig.framesPerSecond)
  // Minutes are not carried into hours, so 3600 seconds read 60:00; padding turns 2 seconds into
  // 02.
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`
}

interface GameLeaderboardRowProps {
  entry: GameRankEntry
  /** The user's own rank, shown apart from the list. */
  own?: boolean
}

export function GameLeaderboardRow({ entry, own = false }: GameLeaderboardRowProps) {
  const { rank, username, avatar, character, score, ticks } = entry
  // Falls back when the name is null or undefined; an empty name would stay empty.
  const name = entry.name ?? username
  const hero = gameHeroes[character]
  // The item must sit in a list element. Without a profile path the link leads to the root page,
  // and the portrait has an empty alt because the hero's name stands beside it.
  return (
    <li className={clsx('leader', own && 'leader-own')}>
      <span className="font-semibold">#{rank}</span>
      <Link className="leader-player" to={profilePath(entry) ?? '/'}>
        <UserAvatar avatar={avatar} name={name} />
        <span className="min-w-0">
          <span className="flex items-center gap-2">
            <b className="clamp-1">
              <UserName>{name}</UserName>
            </b>
            {own && <span className="chip">Ты</span>}
          </span>
          <span className="type-meta block truncate">@{username}</span>
        </span>
      </Link>
      <span className="leader-hero">
        <ResponsiveImage src={hero.portrait} alt="" width={32} height={32} sizes="2rem" />
        {hero.name}
      </span>
      <span className="leader-score">{formatRuNumber(score)}</span>
      <span className="leader-time">{formatRunTime(ticks)}</span>
    </li>
  )
}

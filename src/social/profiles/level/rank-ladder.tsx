import { ChevronDown } from 'lucide-react'
import { type CSSProperties, useState } from 'react'
import { progressionLeagueGroups } from '@/progression/league-groups'
import { ProgressionBadge } from '@/progression/progression-badge'
import { findProgressionRank } from '@/progression/ranks'
import type { ProgressionRank } from '@/shared/contracts/tables/progression'

/** All ranks by league, with the user's current one marked. */
export function RankLadder({ rank }: { rank: string }) {
  const { code } = findProgressionRank(rank)
  return (
    <div className="ladder">
      {progressionLeagueGroups.map(({ league, ranks }) => (
        <RankLeague key={league.code} label={league.label} ranks={ranks} currentRank={code} />
      ))}
    </div>
  )
}

interface RankLeagueProps {
  label: string
  ranks: readonly ProgressionRank[]
  currentRank: string
}

function RankLeague({ label, ranks, currentRank }: RankLeagueProps) {
  const current = ranks.find(({ code }) => code === currentRank)
  const [open, setOpen] = useState(current !== undefined)
  const [first] = ranks
  const last = ranks.at(-1)
  if (!first || !last) return null
  return (
    <details open={open} onToggle={({ currentTarget }) => setOpen(currentTarget.open)}>
      <summary>
        <RankLabel
          rank={current ?? first}
          label={label}
          from={first.minimumLevel}
          to={last.maximumLevel}
        />
        {current && !open && <span className="chip">Вы здесь</span>}
        <ChevronDown className="icon icon-sm" />
      </summary>
      {/* Rendered only when open: there are 84 badges. */}
      {open && (
        <ol>
          {ranks.map((rank) => (
            <li key={rank.code} aria-current={rank === current ? 'step' : undefined}>
              <RankLabel
                rank={rank}
                label={rank.label}
                from={rank.minimumLevel}
                to={rank.maximumLevel}
              />
              {rank === current && <span className="chip">Вы здесь</span>}
            </li>
          ))}
        </ol>
      )}
    </details>
  )
}

interface RankLabelProps {
  rank: ProgressionRank
  label: string
  from: number
  to: number
}

function RankLabel({ rank, label, from, to }: RankLabelProps) {
  return (
    <>
      <ProgressionBadge level={rank.minimumLevel} className="size-10" />
      <span className="rank-words" style={{ '--rank': rank.color } as CSSProperties}>
        <b>{label}</b>
        <span className="type-meta num">
          Уровни {from}–{to}
        </span>
      </span>
    </>
  )
}

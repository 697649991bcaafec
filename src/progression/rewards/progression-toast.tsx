/*
 * Renders the toast for an experience reward: a badge, a headline, the amount and a meter of the
 * current level. It compares the reward's own before and after with the current state. The level,
 * rank and end of the meter come from the current state, while the reward's pair decides whether a
 * rise is announced and where the meter starts.
 */
import type { CSSProperties } from 'react'
import type {
  ExperienceRewardResponse,
  ProgressionResponse,
} from '@/shared/contracts/progression.contract'
import { formatDayCount } from '../day-count'
import { ProgressionBadge } from '../progression-badge'
import { findProgressionRank } from '../ranks'
import { ExperienceCounter } from './experience-counter'
import './progression-toast.css'

export const progressionToastMs = 5000

interface ProgressionToastProps {
  reward: ExperienceRewardResponse
  /** The current state, which may be newer than the reward's. */
  current: ProgressionResponse
  /**
   * With null, a daily reward shows the level and rank instead of the days.
   */
  streak: number | null
}

/** The reward and the progress to the next level. */
export function ProgressionToast({ reward, current, streak }: ProgressionToastProps) {
  const { previous, progression, kind, amount } = reward
  const rank = findProgressionRank(current.rank)
  // When the totals differ, more experience has come in since, so the headline stays neutral and
  // this reward isn't credited with the current level or rank.
  const isLatest = current.total_xp === progression.total_xp
  const isLevelUp = isLatest && previous.level < progression.level
  const isNewRank = isLatest && previous.rank !== progression.rank
  // Within one level the meter runs from the old share to the new one: 300 of 600 to 540 of 600 is
  // 50% to 90%. After a level-up, or with a newer state, the old share belongs to another stretch,
  // so the meter starts at 0%.
  const meter = {
    '--rank': rank.color,
    '--start': isLatest && !isLevelUp ? levelShare(previous) : '0%',
    '--end': levelShare(current),
  } as CSSProperties
  return (
    <div className="reward-toast" role="status">
      <ProgressionBadge level={current.icon_level} className="size-16" />
      <div>
        <span className="font-semibold">
          {isNewRank
            ? `Новый ранг: ${rank.label}`
            : isLevelUp
              ? `Уровень ${current.level}!`
              : 'Опыт получен'}
        </span>
        <b className="text-lg" style={{ color: rank.color }}>
          <ExperienceCounter value={amount} />
        </b>
        <span className="type-meta flex justify-between gap-4">
          {kind === 'daily_login' && streak !== null ? (
            <>
              <span>Ежедневная награда</span>
              <span>{formatDayCount(streak)} подряд</span>
            </>
          ) : (
            <>
              <span>Уровень {current.level}</span>
              <span>{rank.label}</span>
            </>
          )}
        </span>
        <span className="reward-meter" style={meter} aria-hidden="true">
          <i />
        </span>
      </div>
    </div>
  )
}

/**
 * The requirement must be above zero, as 0 of 0 would come out as NaN%.
 */
function levelShare({ level_xp, level_requirement }: ProgressionResponse): string {
  return `${(100 * level_xp) / level_requirement}%`
}

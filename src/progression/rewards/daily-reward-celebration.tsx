/*
 * Shows a claimed daily reward in a dialog: the streak, a strip of seven days, the experience
 * gained and what tomorrow brings. The amount comes from the reward, while the streak, the level
 * and the next reward come from the state passed with it. The strip is worked out from the streak
 * number alone.
 */
import { Check } from 'lucide-react'
import type { CSSProperties } from 'react'
import type { CelebrationProps } from '@/shared/session/account/daily-reward-claims'
import { Button } from '@/shared/ui/controls/button'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'
import { formatRuNumber } from '@/shared/ui/text/format-number'
import { russianPlural } from '@/shared/ui/text/russian-plural'
import { dayForms, formatDayCount } from '../day-count'
import { ExperienceCounter } from './experience-counter'
import { StreakFlame } from './streak-flame'
import './daily-reward-celebration.css'

export function DailyRewardCelebration({ reward, state, onClose }: CelebrationProps) {
  const { progression, daily } = state
  const { streak } = daily
  // The stylesheet gets the length of the formatted text, so a separator that the formatter adds
  // counts as well.
  const digits = formatRuNumber(streak)
  // Equal totals mean that nothing else was earned after this reward. If the state is newer, its
  // level may be due to other experience, so no new level is announced.
  const isLevelUp =
    progression.total_xp === reward.progression.total_xp &&
    progression.level > reward.previous.level
  // The dialog is open for as long as it is mounted. Closing it only calls onClose, and the parent
  // must then stop rendering it.
  return (
    <Dialog open onOpenChange={(open) => !open && onClose()}>
      <DialogContent className="streak">
        <DialogHeader>
          <DialogTitle className="type-caps">ЕЖЕДНЕВНАЯ СЕРИЯ</DialogTitle>
          <DialogClose aria-label="Закрыть награду" />
        </DialogHeader>
        <DialogDescription className="sr-only">
          Ежедневная награда получена. {formatDayCount(streak)} подряд, {reward.amount} XP.
        </DialogDescription>
        <StreakFlame />
        <div className="streak-count" style={{ '--digits': digits.length } as CSSProperties}>
          <strong>{digits}</strong>
          <p>{russianPlural(streak, dayForms)} подряд</p>
          <p>
            {streak === 1
              ? 'Новая серия начинается сегодня'
              : 'Ещё один день вместе. Огонёк горит!'}
          </p>
        </div>
        <StreakDays streak={streak} />
        <p className="streak-gain">
          <ExperienceCounter value={reward.amount} />
        </p>
        {isLevelUp && <p>Новый уровень {progression.level}!</p>}
        <Button size="lg" onClick={onClose}>
          Отлично!
        </Button>
        <p className="type-meta">Завтра +{formatRuNumber(daily.next_reward)} XP</p>
      </DialogContent>
    </Dialog>
  )
}

const shownDays = 7
const dayLabels = { past: 'получен', today: 'сегодня', ahead: 'впереди' }

/** A week that contains today. In a longer streak, today is the last but one. */
function StreakDays({ streak }: { streak: number }) {
  // A streak of 3 gives max(1, -2) = 1, so days 1 to 7 are shown with today third. A streak of 10
  // gives 5, so days 5 to 11 are shown with today sixth and one day ahead.
  const firstDay = Math.max(1, streak - shownDays + 2)
  return (
    <ol className="streak-days" aria-label="Дни серии">
      {Array.from({ length: shownDays }, (_, index) => {
        const day = firstDay + index
        // With a streak of 0 no day equals it, and all seven are ahead.
        const when = day === streak ? 'today' : day < streak ? 'past' : 'ahead'
        return (
          <li
            key={day}
            aria-label={`День ${day}: ${dayLabels[when]}`}
            data-when={when}
            style={{ '--place': index } as CSSProperties}
          >
            {formatRuNumber(day)}
            <i>{when !== 'ahead' && <Check className="icon icon-sm" />}</i>
          </li>
        )
      })}
    </ol>
  )
}

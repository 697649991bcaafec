import { type CSSProperties, useState } from 'react'
import type { WatchStatsDay } from '@/shared/contracts/watch-stats.contract'
import { formatLongDay, formatShortDay, formatWatchTime } from './watch-activity'

/** Somebody's last weeks, a bar for each day; a day says how long it was when pointed at or pressed. */
export function WatchActivityChart({ history }: { history: readonly WatchStatsDay[] }) {
  const [shownDay, setShownDay] = useState<string | null>(null)
  const [first] = history
  const last = history.at(-1)
  if (!first || !last) return null
  const longest = Math.max(1, ...history.map(({ seconds }) => seconds))
  return (
    <div className="watch-days">
      <p className="type-meta">Активность за {history.length} дней</p>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would have to be named by a legend */}
      <div className="watch-bars" role="group" aria-label="Просмотр по дням">
        {history.map(({ day, seconds }, index) => {
          const [date, time] = [formatLongDay(day), formatWatchTime(seconds)]
          const isShown = day === shownDay
          return (
            <button
              key={day}
              type="button"
              aria-label={`${date}: ${time}`}
              onPointerEnter={({ pointerType }) => pointerType === 'mouse' && setShownDay(day)}
              onPointerLeave={({ pointerType }) => pointerType === 'mouse' && setShownDay(null)}
              onClick={() => setShownDay(isShown ? null : day)}
              onBlur={() => setShownDay(null)}
            >
              <i style={{ height: `${(100 * seconds) / longest}%` }} />
              {isShown && (
                <span
                  className="watch-day"
                  style={{ '--place': (index + 0.5) / history.length } as CSSProperties}
                >
                  <b>{date}</b>
                  {time}
                </span>
              )}
            </button>
          )
        })}
      </div>
      <p className="type-meta flex justify-between">
        <span>{formatShortDay(first.day)}</span>
        <span>{formatShortDay(last.day)}</span>
      </p>
    </div>
  )
}

/*
 * Draws one button per day, with its height relative to the longest day. Two states work side by
 * side: shownDay names the day whose value is visible, and focusIndex marks the bar that Tab
 * reaches. Arrow keys only move the DOM focus; the focus handler of the target bar then updates
 * both states.
 */
import { type CSSProperties, type KeyboardEvent, useState } from 'react'
import type { WatchStatsDay } from '@/shared/contracts/watch-stats.contract'
import { formatLongDay, formatShortDay, formatWatchTime } from './format-watch-time'

/** The index that an arrow key, Home or End moves to. */
function nextIndex(key: string, index: number, count: number): number | undefined {
  // Movement stops at the ends instead of wrapping: with 7 days, the right arrow on index 6 stays
  // on 6.
  if (key === 'ArrowLeft') return Math.max(index - 1, 0)
  if (key === 'ArrowRight') return Math.min(index + 1, count - 1)
  if (key === 'Home') return 0
  if (key === 'End') return count - 1
  return undefined
}

/**
 * A bar chart of the daily watch time. Hover, press or focus shows a day's value. The chart has one tab stop; arrow
 * keys move between days (roving tabindex).
 */
export function WatchActivityChart({ history }: { history: readonly WatchStatsDay[] }) {
  const [shownDay, setShownDay] = useState<string | null>(null)
  // The tab stop starts on the last day of the history.
  const [focusIndex, setFocusIndex] = useState(history.length - 1)
  const [first] = history
  const last = history.at(-1)
  // An empty history renders nothing. The check follows the hooks, which must run on every render.
  if (!first || !last) return null
  function handleKeyDown(event: KeyboardEvent<HTMLElement>): void {
    const next = nextIndex(event.key, focusIndex, history.length)
    // The index is used on the toolbar's children, so the bars must stay its only direct children,
    // in history order.
    const bar = next === undefined ? undefined : event.currentTarget.children[next]
    if (!(bar instanceof HTMLElement)) return
    // Only handled keys lose their default action, so Home and End don't scroll the page while Tab
    // still works.
    event.preventDefault()
    bar.focus()
  }
  // The minimum of 1 avoids dividing by zero when nothing was watched. If the longest day has 7200
  // seconds, a day with 1800 gets a height of 25%.
  const longest = Math.max(1, ...history.map(({ seconds }) => seconds))
  return (
    <div className="watch-days">
      <p className="type-meta">Активность за {history.length} дней</p>
      <div
        className="watch-bars"
        role="toolbar"
        aria-label="Просмотр по дням"
        onKeyDown={handleKeyDown}
      >
        {history.map(({ day, seconds }, index) => {
          const [date, time] = [formatLongDay(day), formatWatchTime(seconds)]
          // The label's --place is the centre of the bar as a share of the width: index 0 of 10
          // days gives 0.05.
          const isShown = day === shownDay
          return (
            <button
              key={day}
              type="button"
              aria-label={`${date}: ${time}`}
              tabIndex={index === focusIndex ? 0 : -1}
              onFocus={({ currentTarget }) => {
                // The tab stop moves on any focus, but the value appears only for visible focus.
                // Otherwise a press would show it here and the click would hide it again.
                setFocusIndex(index)
                // A press toggles the value itself.
                if (currentTarget.matches(':focus-visible')) setShownDay(day)
              }}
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

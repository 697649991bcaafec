/*
 * Draws watch time as a bar chart, with the exact seconds in a table that can be opened below it.
 * The bars are hidden from screen readers, which get the same data from the table. `markInView`
 * flags the chart once it has been scrolled into view, so that styles can react to it.
 */
import { ChevronDown } from 'lucide-react'
import type { CSSProperties } from 'react'
import { formatCount, type WatchTimePoint } from '../review-formats'
import { markInView } from './animate-in-view'

interface WatchTimeBarChartProps {
  /**
   * Labels serve as React keys in both the chart and the table, so they must be unique within one
   * chart.
   */
  points: readonly WatchTimePoint[]
  /** Including the labels. */
  height: string
  /** Shows only the first letter of each label. */
  abbreviatedLabels?: boolean
}

export function WatchTimeBarChart(props: WatchTimeBarChartProps) {
  const { points, height, abbreviatedLabels = false } = props
  // Bars are relative to the longest one: 1800 s next to 3600 s gives 50%. The extra 0 keeps the
  // maximum of an empty list from being `-Infinity`, and when all values are 0 the bars get no
  // height instead of a division by zero.
  const longest = Math.max(0, ...points.map(({ seconds }) => seconds))
  return (
    <div>
      <div
        ref={markInView}
        aria-hidden="true"
        className="year-chart"
        style={{ '--chart-height': height } as CSSProperties}
      >
        {points.map(({ label, seconds, highlighted }) => (
          <span key={label} data-highlighted={highlighted || undefined}>
            <i style={{ height: longest > 0 ? `${(100 * seconds) / longest}%` : 0 }} />
            {abbreviatedLabels ? label.charAt(0) : label}
          </span>
        ))}
      </div>
      {/* Slides are live regions, and opening the table must not read all of it. */}
      <details className="year-exact" data-story-scroll aria-live="off">
        <summary>
          Точное время просмотра
          <ChevronDown className="icon icon-sm" />
        </summary>
        <table>
          <caption className="sr-only">Время просмотра в секундах</caption>
          <thead>
            <tr>
              <th scope="col">Период</th>
              <th scope="col">Секунды</th>
            </tr>
          </thead>
          <tbody>
            {points.map(({ label, seconds }) => (
              <tr key={label}>
                <th scope="row">{label}</th>
                <td className="num">{formatCount(seconds)}</td>
              </tr>
            ))}
          </tbody>
        </table>
      </details>
    </div>
  )
}

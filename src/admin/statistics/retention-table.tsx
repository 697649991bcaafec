/*
 * Renders weekly registration cohorts as a table, with a row per cohort. After the week and the
 * number of registrations, the cells show a count together with its share of that cohort's
 * registrations. The row also compares the elapsed counts with the total to mark return periods
 * that are still running.
 */
import type { RetentionCohortResponse } from '@/shared/contracts/admin-statistics.contract'
import { formatRuNumber } from '@/shared/ui/text/format-number'

/**
 * Takes a fraction, not a percentage, and rounds to whole percent: 0.256 becomes 26 %.
 */
const shareFormat = new Intl.NumberFormat('ru-RU', { style: 'percent', maximumFractionDigits: 0 })
// In any other time zone the date could be the day before.
const weekFormat = new Intl.DateTimeFormat('ru-RU', {
  day: 'numeric',
  month: 'short',
  timeZone: 'UTC',
})

/**
 * The order must match the cells in `RetentionCohortRow`, as nothing else links a label to its
 * value. The week column is a row header and stands apart. Labels double as React keys, so they
 * must be unique.
 */
const columns = [
  'Регистрации',
  'Смотрели в первые сутки',
  'Досмотрели серию в первые сутки',
  'Вернулись на 1–7 день',
  'Вернулись на 8–30 день',
  'Заходили за 7 дней',
  'Пользуются списком',
  'Привязан Telegram',
]

/**
 * `week_start` is the row key, so a week may occur only once in `cohorts`.
 */
export function RetentionTable({ cohorts }: { cohorts: readonly RetentionCohortResponse[] }) {
  return (
    <div className="table-wrap">
      <table className="table cohorts">
        <thead>
          <tr>
            <th scope="col">Неделя регистрации</th>
            {columns.map((label) => (
              <th key={label} scope="col" className="r">
                {label}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {cohorts.map((cohort) => (
            <RetentionCohortRow key={cohort.week_start} cohort={cohort} />
          ))}
        </tbody>
      </table>
    </div>
  )
}

function RetentionCohortRow({ cohort }: { cohort: RetentionCohortResponse }) {
  // The elapsed fields count the users whose period is over. With 40 registered and 35 past their
  // first week, 35 < 40 marks the cell as open; at 40 the mark disappears.
  const { registered: total, first_week_elapsed, first_month_elapsed } = cohort
  return (
    <tr>
      <th scope="row">{weekFormat.format(new Date(cohort.week_start))}</th>
      <td className="r">{formatRuNumber(total)}</td>
      <RetentionCell value={cohort.watched_first_day} total={total} />
      <RetentionCell value={cohort.completed_episode_first_day} total={total} />
      <RetentionCell
        value={cohort.returned_first_week}
        total={total}
        isOpen={first_week_elapsed < total}
      />
      <RetentionCell
        value={cohort.returned_days_8_30}
        total={total}
        isOpen={first_month_elapsed < total}
      />
      <RetentionCell value={cohort.active_recently} total={total} />
      <RetentionCell value={cohort.used_library} total={total} />
      <RetentionCell value={cohort.telegram_linked} total={total} />
    </tr>
  )
}

interface RetentionCellProps {
  value: number
  total: number
  /** The period isn't over for everyone in the cohort. */
  isOpen?: boolean | undefined
}

/**
 * A value of 12 with a total of 40 shows 12 and 30 %. An empty cohort shows the count alone, since
 * 0 / 0 would be formatted as not a number.
 */
function RetentionCell({ value, total, isOpen = false }: RetentionCellProps) {
  return (
    <td className="r">
      {formatRuNumber(value)}
      {total > 0 && <span> {shareFormat.format(value / total)}</span>}
      {isOpen && (
        <span role="img" aria-label="период ещё не завершился">
          {' *'}
        </span>
      )}
    </td>
  )
}

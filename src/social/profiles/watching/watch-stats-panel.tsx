/*
 * Shows a user's watch totals as four figures above the daily activity chart. One query supplies
 * both, and its result is narrowed step by step: a private profile, another failure, loading, then
 * data.
 */
import { Film, TrendingUp, Trophy } from 'lucide-react'
import { useWatchStats } from '@/player/progress/watch-time/watch-stats-api'
import { AppError } from '@/shared/api/errors/api-errors'
import { animeListStatusLabels } from '@/shared/ui/anime/list-statuses'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import type { Icon } from '@/shared/ui/icons/icon'
import { formatRuNumber } from '@/shared/ui/text/format-number'
import { WatchActivityChart } from './watch-activity-chart'
import './watching.css'

/**
 * Rounds down to full hours, so 3599 seconds count as 0 and 7199 as 1.
 */
const hours = (seconds: number) => formatRuNumber(Math.floor(seconds / 3600))

/** A user's watch statistics, unless they are private. */
export function WatchStatsPanel({ username }: { username: string }) {
  const stats = useWatchStats(username)
  const { data, error } = stats
  // This must come before the general error check, which would present a privacy setting as a
  // failed load.
  if (error instanceof AppError && error.code === 'WATCH_STATS_PRIVATE') {
    return <p className="text-muted-foreground">Статистика просмотра скрыта.</p>
  }
  // An error takes precedence over data, so a failed refresh replaces figures that were already
  // loaded.
  if (error) return <QueryErrorAlert query={stats} text="Не удалось загрузить статистику." />
  // Errors have been handled above, so missing data here means that the statistics are still
  // loading.
  if (!data) {
    return (
      <div role="status" aria-label="Загрузка статистики" className="grid gap-4">
        <i className="bone h-6 w-32" />
        <i className="bone h-80" />
      </div>
    )
  }
  return (
    <section>
      <h2 className="type-title">Статистика</h2>
      <dl className="profile-stats">
        <Stat
          icon={animeListStatusLabels.watched.icon}
          label="Часов просмотрено"
          value={hours(data.total_seconds)}
        />
        <Stat
          icon={TrendingUp}
          label={`За последние ${data.weekly_window_days} дней`}
          value={hours(data.weekly_seconds)}
        />
        <Stat icon={Film} label="Серий просмотрено" value={formatRuNumber(data.episodes_watched)} />
        <Stat
          icon={Trophy}
          label="Аниме просмотрено"
          value={formatRuNumber(data.anime_completed)}
        />
      </dl>
      <WatchActivityChart history={data.daily_history} />
    </section>
  )
}

/**
 * Takes text that is already formatted. The icon prop is renamed because JSX treats only
 * capitalized names as components.
 */
function Stat({ icon: StatIcon, label, value }: { icon: Icon; label: string; value: string }) {
  return (
    <div>
      <dt>
        <StatIcon className="icon" />
        <span className="truncate">{label}</span>
      </dt>
      <dd className="num">{value}</dd>
    </div>
  )
}

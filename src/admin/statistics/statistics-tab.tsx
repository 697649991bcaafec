/*
 * Shows the statistics tab: visitors online now, site totals, and retention by registration week.
 * The sections run their own queries, so one that is slow or fails doesn't hold back the others.
 * Within a section, an error replaces the figures with an alert, and missing data reaches the
 * cards as undefined, which they draw as placeholders.
 */
import {
  Activity,
  CalendarDays,
  CalendarRange,
  ChartColumn,
  Clapperboard,
  Languages,
  Sun,
  UserCheck,
  UserPlus,
  Users,
} from 'lucide-react'
import { describeError } from '@/shared/api/errors/error-messages'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { AdminSectionHeader } from '../components/admin-section-header'
import { useAdminPresence, useAdminRetention, useAdminStats } from './admin-statistics-api'
import { RetentionTable } from './retention-table'
import { StatCard, StatGroup } from './stat-card'
import './statistics.css'

export function StatisticsTab() {
  return (
    <>
      <AdminSectionHeader icon={ChartColumn} title="Статистика" />
      <OnlineNowSection />
      <SiteStatsSection />
      <RetentionSection />
    </>
  )
}

/**
 * The error is checked before the data, so a failed refresh replaces figures that were already on
 * screen instead of leaving old ones under the heading for the present moment. The group title
 * stays in place either way.
 */
function OnlineNowSection() {
  const report = useAdminPresence()
  const online = report.data
  return (
    <StatGroup title="Сейчас на сайте">
      {report.error ? (
        <QueryErrorAlert
          query={report}
          text={(error) => `Не удалось получить число посетителей: ${describeError(error)}`}
        />
      ) : (
        <dl className="stats">
          <StatCard label="Всего онлайн" value={online?.online_total} icon={Activity} accent />
          <StatCard label="Авторизованные" value={online?.online_authenticated} icon={UserCheck} />
          <StatCard label="Гости" value={online?.online_guests} icon={Users} />
        </dl>
      )}
    </StatGroup>
  )
}

/**
 * Both groups come from one report, so they load together and a single alert stands in for the two
 * of them.
 */
function SiteStatsSection() {
  const report = useAdminStats()
  // Undefined until the first answer arrives. The optional chaining below passes that on, so the
  // cards keep their places in the layout while loading.
  const stats = report.data
  if (report.error)
    return (
      <QueryErrorAlert
        query={report}
        text={(error) => `Не удалось получить статистику: ${describeError(error)}`}
      />
    )
  return (
    <>
      <StatGroup title="Пользователи">
        <dl className="stats">
          <StatCard label="Всего" value={stats?.total_users} icon={Users} />
          <StatCard label="За 7 дней" value={stats?.new_users_7d} icon={UserPlus} />
          <StatCard label="За 30 дней" value={stats?.new_users_30d} icon={UserPlus} />
        </dl>
      </StatGroup>
      <StatGroup title="Каталог">
        <dl className="stats">
          <StatCard label="Аниме в каталоге" value={stats?.total_anime} icon={Clapperboard} />
          <StatCard
            label="С русским переводом"
            value={stats?.anime_with_ru_translation}
            icon={Languages}
          />
        </dl>
      </StatGroup>
    </>
  )
}

/**
 * The active-user cards and the cohort table share one report. While it loads, the cards show
 * their own placeholders and a single block stands in for the table, whose number of rows isn't
 * known yet.
 */
function RetentionSection() {
  const report = useAdminRetention()
  const retention = report.data
  // Read before the error check, so it has to tolerate a missing report; with no data yet it is
  // simply undefined.
  const active = retention?.active_users
  if (report.error) {
    return (
      <QueryErrorAlert
        query={report}
        text={(error) => `Не удалось получить отчёт об удержании: ${describeError(error)}`}
      />
    )
  }
  return (
    <>
      <StatGroup title="Активные пользователи">
        <dl className="stats">
          <StatCard label="Сегодня" value={active?.day} icon={Sun} />
          <StatCard label="За 7 дней" value={active?.week} icon={CalendarDays} />
          <StatCard label="За 30 дней" value={active?.month} icon={CalendarRange} />
        </dl>
      </StatGroup>
      <StatGroup title="Удержание по неделям регистрации">
        {retention ? (
          <>
            <RetentionTable cohorts={retention.cohorts} />
            <TrackingNote since={retention.activity_tracked_since} />
          </>
        ) : (
          <div role="status" aria-label="Загрузка отчёта" className="bone h-64" />
        )}
      </StatGroup>
    </>
  )
}

/**
 * Fixed to UTC because a date without a time is parsed as midnight UTC; a viewer west of Greenwich
 * would otherwise see the previous day.
 */
const trackingStart = new Intl.DateTimeFormat('ru-RU', {
  day: 'numeric',
  month: 'long',
  year: 'numeric',
  timeZone: 'UTC',
})

/**
 * Explains the asterisks and from when the return columns can be relied on. It is rendered only
 * once the report is there, so null means that nothing has been tracked, not that the date is
 * still loading.
 */
function TrackingNote({ since }: { since: string | null }) {
  // Has to come before the date is formatted: `new Date(null)` is the start of 1970, which would
  // appear as a plausible but false date.
  if (since === null) {
    const note = 'Ежедневные входы ещё не зафиксированы, поэтому возвраты пока не считаются.'
    return <p className="type-meta mt-3.5">{note}</p>
  }
  // «г.» already ends with a full stop.
  const start = trackingStart.format(new Date(since)).replace(/\.$/, '')
  return (
    <p className="type-meta mt-3.5 max-w-2xl">
      Возвраты считаются по ежедневным входам, которые фиксируются с {start}. Звёздочка означает,
      что период ещё не закончился для части пользователей недели.
    </p>
  )
}

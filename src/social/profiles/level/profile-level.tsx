/*
 * Shows a user's level on the profile: rank badge, XP meter, login streaks and buttons that open
 * explanations. The outer component loads the progression, keeps refetching it on a timer and
 * decides between panel, error, nothing and placeholder. The panel is pure display of the loaded
 * data. Its dialogs hold the rank ladder, the XP sources and, when a history user id is given, the
 * list of awards.
 */
import { useQuery } from '@tanstack/react-query'
import {
  CalendarCheck,
  ChevronRight,
  CircleQuestionMark,
  Film,
  Flame,
  History,
  Layers,
  Trophy,
} from 'lucide-react'
import type { CSSProperties } from 'react'
import { watchStatsRefreshMs } from '@/player/progress/watch-time/watch-stats-api'
import { formatDayCount } from '@/progression/day-count'
import { profileProgressionQuery } from '@/progression/progression-api'
import { ProgressionBadge } from '@/progression/progression-badge'
import { findProgressionRank } from '@/progression/ranks'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import type { ProfileProgressionResponse } from '@/shared/contracts/profile-progression.contract'
import { progressionConfig } from '@/shared/contracts/tables/progression'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { formatRuNumber } from '@/shared/ui/text/format-number'
import { ExperienceHistoryList } from './experience-history'
import { InfoDialog } from './info-dialog'
import './level.css'
import { RankLadder } from './rank-ladder'

interface ProfileLevelProps {
  username: string
  /** The viewer's id on their own profile, which shows their XP history. Null on others. */
  historyUserId: string | null
}

/** A user's level, unless the server hides it. */
export function ProfileLevel({ username, historyUserId }: ProfileLevelProps) {
  // The query is built from the viewer's session as well as the username, so the viewer takes part
  // in what is loaded.
  const session = useAuthSession()
  // The interval stands after the spread, so it overrides any refetchInterval that the shared
  // query options might bring.
  const query = useQuery({
    ...profileProgressionQuery(session, username),
    refetchInterval: watchStatsRefreshMs,
  })
  // Refetched every minute: a failed refetch keeps the stale data.
  const profile = availableData(query)
  // Comes before the error test on purpose: with data in hand the panel stays on screen even if
  // the latest refetch failed.
  if (profile) return <LevelPanel profile={profile} historyUserId={historyUserId} />
  // Reached when there is no profile to show, so the alert takes the place of the panel instead of
  // joining it.
  if (query.error) return <QueryErrorAlert query={query} text={describeError} />
  // Null is an answer, namely that there is no level to show, and the section disappears.
  // Undefined means that nothing has arrived yet and falls through to the placeholder, so the
  // strict comparison matters.
  if (profile === null) return null
  return <div role="status" aria-label="Загружаем уровень…" className="bone h-56" />
}

interface LevelPanelProps {
  profile: ProfileProgressionResponse
  /**
   * Null leaves out the history button together with its dialog.
   */
  historyUserId: string | null
}

/**
 * The whole rank block is the trigger of the ladder dialog, so it is a real button with its own
 * label. That label replaces the inner text for screen readers, and the meter below repeats the
 * progress for them as a progressbar.
 */
function LevelPanel({ profile, historyUserId }: LevelPanelProps) {
  const { progression, streak, max_streak } = profile
  // level_xp counts within the current level, not over the whole account. With level 4, level_xp
  // 30 and level_requirement 120 the bar is 100 * 30 / 120 = 25% wide and labelled 'До уровня 5'.
  // The requirement must be above 0 for the division to give a width. The badge is drawn from
  // icon_level, which is a separate value from level.
  const { level, level_xp, level_requirement, icon_level } = progression
  // The server sends a rank key, and the label and the two colours come from the local table. The
  // ladder gets the same key.
  const rank = findProgressionRank(progression.rank)
  // Custom properties let the stylesheet colour everything inside the section by rank. The cast is
  // needed because the CSSProperties type does not know names that begin with two dashes.
  const rankColors = { '--rank': rank.color, '--rank-from': rank.secondary } as CSSProperties
  return (
    <section aria-label="Уровень профиля" className="profile-level" style={rankColors}>
      <InfoDialog
        title="Уровни и значки"
        icon={Layers}
        trigger={
          <button type="button" className="profile-rank" aria-label="Посмотреть уровни и значки">
            <ProgressionBadge level={icon_level} className="size-16" />
            <span className="rank-words">
              <b>{rank.label}</b>
              <span className="type-meta">Уровень {level}</span>
              <span className="type-meta num">
                {formatRuNumber(level_xp)} / {formatRuNumber(level_requirement)} XP
              </span>
            </span>
            <ChevronRight className="icon" />
          </button>
        }
      >
        <RankLadder rank={progression.rank} />
      </InfoDialog>
      <div
        className="xp-meter"
        role="progressbar"
        aria-label={`До уровня ${level + 1}`}
        aria-valuemin={0}
        aria-valuenow={level_xp}
        aria-valuemax={level_requirement}
      >
        <i style={{ width: `${(100 * level_xp) / level_requirement}%` }} />
      </div>
      <div className="xp-streaks">
        <span>
          <Flame className="icon icon-sm text-flame-text" />
          Подряд: {formatDayCount(streak)}
        </span>
        <span>
          <Trophy className="icon icon-sm" />
          Рекорд: {formatDayCount(max_streak)}
        </span>
      </div>
      <div className="flex flex-wrap gap-2 *:flex-1">
        <InfoDialog
          title="За что дают XP"
          icon={CircleQuestionMark}
          trigger={
            <Button variant="outline" size="sm">
              <CircleQuestionMark className="icon" />
              За что XP
            </Button>
          }
        >
          <ExperienceSources />
        </InfoDialog>
        {historyUserId && (
          <InfoDialog
            title="История XP"
            icon={History}
            trigger={
              <Button variant="outline" size="sm">
                <History className="icon" />
                История XP
              </Button>
            }
          >
            <ExperienceHistoryList userId={historyUserId} />
          </InfoDialog>
        )}
      </div>
    </section>
  )
}

/**
 * The XP per episode is read from the shared configuration, so the text follows a change there.
 * The daily login names no amount, so nothing in that sentence depends on the configuration.
 */
function ExperienceSources() {
  return (
    <dl className="xp-sources">
      <dt>
        <Film className="icon" />
        Просмотр серий
      </dt>
      <dd>
        Смотрите серии в плеере Vantik и получайте +{progressionConfig.xpPerEpisode} XP за каждую
        просмотренную серию.
      </dd>
      <dt>
        <CalendarCheck className="icon" />
        Ежедневный вход
      </dt>
      <dd>Заходите в Vantik каждый день и получайте XP.</dd>
    </dl>
  )
}

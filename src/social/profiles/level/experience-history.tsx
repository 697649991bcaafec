/*
 * Lists XP awards page by page through PagedList, with placeholders while loading and a text for
 * an empty history. An award is either for a watched episode, with a link to the anime, or for a
 * daily login, with the length of the streak. The list component ties paging and reset to one
 * user's query, and the entry component turns an award into a row.
 */
import { useQueryClient } from '@tanstack/react-query'
import { CalendarCheck, Film } from 'lucide-react'
import { Link } from 'react-router'
import { useExperienceHistory } from '@/progression/progression-api'
import { progressionKeys } from '@/shared/api/queries/query-keys'
import type { ExperienceHistoryItemResponse } from '@/shared/contracts/profile-progression.contract'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { PagedList } from '@/shared/ui/lists/paged-list'
import { localDateFormat } from '@/shared/ui/text/format-date-time'
import { formatRuNumber } from '@/shared/ui/text/format-number'

/** The viewer's XP awards, the latest first. */
export function ExperienceHistoryList({ userId }: { userId: string }) {
  const queryClient = useQueryClient()
  // The reset finds the history only if this is the very key useExperienceHistory stores it under,
  // so the two must change together. Exact matching limits the reset to this user's history.
  const queryKey = progressionKeys.history(userId)
  return (
    <PagedList
      query={useExperienceHistory(userId)}
      reset={() => void queryClient.resetQueries({ queryKey, exact: true })}
      pending={
        <div role="status" aria-label="Загружаем историю XP…" className="grid gap-2">
          <i className="bone h-14" />
          <i className="bone h-14" />
          <i className="bone h-14" />
        </div>
      }
      empty={<p className="text-muted-foreground">История XP пока пуста.</p>}
      renderItem={(entry) => <ExperienceHistoryEntry key={entry.id} entry={entry} />}
      more="Ещё начисления"
      loading="Загружаем…"
    />
  )
}

/**
 * Created once for the module and shared by the rows, since building a date formatter costs far
 * more than using it.
 */
const moment = localDateFormat('ru', {
  day: 'numeric',
  month: 'short',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
})

/**
 * The time element carries the raw created_at for machines and the formatted local time for
 * people. The amount gets a fixed plus sign, so an award of 25 reads '+25 XP'.
 */
function ExperienceHistoryEntry({ entry }: { entry: ExperienceHistoryItemResponse }) {
  // The kind is a discriminant: testing it for 'episode' also lets the compiler allow the anime
  // fields in one branch and streak in the other. An entry with episode_number 3 shows 'Серия 3',
  // and a login with streak 5 shows 'День 5 подряд'.
  const EntryIcon = entry.kind === 'episode' ? Film : CalendarCheck
  return (
    <li className="xp-award">
      <EntryIcon className="icon" />
      <div>
        {entry.kind === 'episode' ? (
          <>
            <Link to={`/anime/${entry.anime_id}`} className="link-quiet clamp-2">
              {animeDisplayTitle({ id: entry.anime_id, title: entry.anime_title })}
            </Link>
            <p className="type-meta">Серия {entry.episode_number}</p>
          </>
        ) : (
          <>
            <p>Вход</p>
            <p className="type-meta">День {entry.streak} подряд</p>
          </>
        )}
        <time className="type-meta" dateTime={entry.created_at}>
          {moment.format(new Date(entry.created_at))}
        </time>
      </div>
      <b className="num">+{formatRuNumber(entry.amount)} XP</b>
    </li>
  )
}

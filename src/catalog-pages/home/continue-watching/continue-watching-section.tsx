/*
 * Loads the viewer's playback history and shows it as a shelf of cards. A skeleton stands in while
 * the query is pending, an empty history renders nothing, and an error keeps the heading with an
 * alert below it. Whether there were entries is remembered, which decides if space is reserved on
 * the next visit.
 */
import { useQuery } from '@tanstack/react-query'
import { useEffect, useMemo, useState } from 'react'
import { HomeShelf } from '@/catalog/cards/shelf-carousel'
import { playbackHistoryQuery } from '@/player/progress/position/playback-positions-api'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { HomeContinueWatchingCard } from './continue-watching-card'
import { toContinueWatchingEntry } from './continue-watching-entry'
import { ContinueWatchingSkeleton } from './continue-watching-skeleton'
import { isHistorySpaceReserved, rememberHistory } from './reserved-space'

/** `ownerScope` is the viewer's id. */
export function ContinueWatchingSection({ ownerScope }: { ownerScope: string }) {
  const history = useQuery(playbackHistoryQuery(ownerScope))
  const { data, status } = history
  const entries = useMemo(() => data?.map(toContinueWatchingEntry) ?? [], [data])
  // Read once, on the first render. The effect below changes the same attribute, so a later read
  // could switch the class while the shelf is already on screen.
  const [isLate] = useState(() => !isHistorySpaceReserved())
  const hasEntries = entries.length > 0
  useEffect(() => {
    // Without data `hasEntries` is false as well, so recording it before a success could store
    // 'none' for a viewer who has a history.
    if (status === 'success') rememberHistory(hasEntries)
  }, [status, hasEntries])

  if (status === 'pending') return <ContinueWatchingSkeleton isSignedIn />
  if (status === 'success' && !hasEntries) return null
  return (
    <section className={isLate ? 'late-history' : undefined}>
      <SectionHeader title="Продолжить просмотр" />
      {status === 'error' ? (
        <QueryErrorAlert
          query={history}
          text="Не удалось прочитать или изменить историю просмотра. Повторите загрузку, чтобы проверить её состояние."
        />
      ) : (
        <HomeShelf name="history" className="episode-shelf">
          {entries.map((entry) => (
            <li key={`${ownerScope}:${entry.anilistId}`}>
              <HomeContinueWatchingCard entry={entry} ownerScope={ownerScope} />
            </li>
          ))}
        </HomeShelf>
      )}
    </section>
  )
}

import { useEffect, useState } from 'react'
import { HomeShelf } from '@/catalog/cards/home-shelf'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { SectionHeader } from '@/shared/ui/section-header'
import { AwaitedHistory } from './awaited-history'
import { HomeContinueWatchingCard } from './continue-watching-card'
import { isHistoryPlaceKept, rememberHistory } from './history-place'
import { useContinueWatching } from './use-continue-watching'

/** `ownerScope` is the id of the viewer whose history it is. */
export function ContinueWatchingSection({ ownerScope }: { ownerScope: string }) {
  const { status, entries, remove, retry } = useContinueWatching(ownerScope)
  const [comesLate] = useState(() => !isHistoryPlaceKept())
  const hasEntries = entries.length > 0
  useEffect(() => {
    if (status === 'success') rememberHistory(hasEntries)
  }, [status, hasEntries])

  if (status === 'pending') return <AwaitedHistory isViewerKnown />
  if (status === 'success' && !hasEntries) return null
  return (
    <section className={comesLate ? 'late-history' : undefined}>
      <SectionHeader title="Продолжить просмотр" />
      {status === 'error' ? (
        <HistoryProblem onRetry={retry} />
      ) : (
        <HomeShelf name="history" className="episode-shelf">
          {entries.map((entry) => (
            <li key={`${ownerScope}:${entry.anilistId}`}>
              <HomeContinueWatchingCard entry={entry} ownerScope={ownerScope} remove={remove} />
            </li>
          ))}
        </HomeShelf>
      )}
    </section>
  )
}

function HistoryProblem({ onRetry }: { onRetry: () => void }) {
  return (
    <RetryAlert
      message="Не удалось прочитать или изменить историю просмотра. Повторите загрузку, чтобы проверить её состояние."
      onRetry={onRetry}
    />
  )
}

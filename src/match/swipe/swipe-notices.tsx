/*
 * Turns the controller's errors and background work into alerts and a status line. SwipeErrors can
 * show several alerts at once, since each source is checked on its own, while SwipeProgress shows
 * one text at most.
 */
import { describeError } from '@/shared/api/errors/error-messages'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import type { SwipeController } from './use-swipe-controller'

export function SwipeErrors({
  controller: { sources, actions, expansion },
}: {
  controller: SwipeController
}) {
  // canEdit counts only after the list has loaded. Until then a false value would wrongly tell
  // owners that the list isn't theirs.
  const { listQuery, recommendationsQuery, canEdit } = sources
  return (
    <>
      {listQuery.isSuccess && !canEdit && (
        <RetryAlert message="Добавлять аниме можно только в собственный список." />
      )}
      <QueryErrorAlert
        query={listQuery}
        text={(error) => `Не удалось загрузить список. ${describeError(error)}`}
      />
      <QueryErrorAlert
        query={recommendationsQuery}
        text={(error) => `Не удалось загрузить рекомендации. ${describeError(error)}`}
      />
      <QueryErrorAlert
        query={expansion}
        text={(error) => `Аниме сохранено, но очередь не обновлена. ${describeError(error)}`}
      />
      {actions.error !== null && <SaveError error={actions.error} />}
    </>
  )
}

/**
 * Shared with the search popover, which repeats the error where the viewer can see it.
 */
export function SaveError({ error }: { error: unknown }) {
  const advice = 'Повторите действие с выбранным аниме.'
  return <RetryAlert message={`Не удалось сохранить выбор. ${describeError(error)} ${advice}`} />
}

/** Shown over the card, which would move if it were above. */
export function SwipeProgress({
  controller: { actions, expansion },
}: {
  controller: SwipeController
}) {
  // Waits until the card has left, so the text about recommendations doesn't appear during the
  // exit animation. After a failed fetch isFetching is false and the alert takes over.
  const isExpanding = actions.expansionId !== null && !actions.exit && expansion.isFetching
  if (!actions.isSaving && !isExpanding) return null
  return (
    <p role="status" className="deck-note">
      {actions.isSaving ? 'Сохраняем выбор…' : 'Обновляем рекомендации…'}
    </p>
  )
}

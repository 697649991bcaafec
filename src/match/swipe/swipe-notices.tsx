import { describeError } from '@/shared/api/error-texts'
import { QueryProblem } from '@/shared/ui/query-problem'
import { RetryAlert } from '@/shared/ui/retry-alert'
import type { Swiping } from './use-swipe-controller'

/** What went wrong, each with its own way out. */
export function SwipeProblems({ swiping: { sources, actions, expansion } }: { swiping: Swiping }) {
  const { listQuery, recommendationsQuery, canEdit } = sources
  return (
    <>
      {listQuery.isSuccess && !canEdit && (
        <RetryAlert message="Добавлять аниме можно только в собственный список." />
      )}
      <QueryProblem
        query={listQuery}
        text={(error) => `Не удалось загрузить список. ${describeError(error)}`}
      />
      <QueryProblem
        query={recommendationsQuery}
        text={(error) => `Не удалось загрузить рекомендации. ${describeError(error)}`}
      />
      <QueryProblem
        query={expansion}
        text={(error) => `Аниме сохранено, но очередь не обновлена. ${describeError(error)}`}
      />
      {actions.error !== null && <SaveProblem error={actions.error} />}
    </>
  )
}

export function SaveProblem({ error }: { error: unknown }) {
  const advice = 'Повторите действие с выбранным аниме.'
  return <RetryAlert message={`Не удалось сохранить выбор. ${describeError(error)} ${advice}`} />
}

/** Lies over the card: a line above it would push it up and down with every choice. */
export function SwipeProgress({ swiping: { actions, expansion } }: { swiping: Swiping }) {
  const isExpanding = actions.expansionId !== null && !actions.exit && expansion.isFetching
  if (!actions.isSaving && !isExpanding) return null
  return (
    <p role="status" className="deck-note">
      {actions.isSaving ? 'Сохраняем выбор…' : 'Обновляем рекомендации…'}
    </p>
  )
}

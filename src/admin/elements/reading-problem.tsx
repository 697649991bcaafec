import { describeError } from '@/shared/api/error-texts'
import { RetryAlert } from '@/shared/ui/retry-alert'

interface ReadingProblemProps {
  query: { error: Error | null; isFetching: boolean; refetch: () => unknown }
  /** What to say where the error's own text doesn't tell what is missing. */
  message?: string | undefined
  /** Begins the sentence that the error's own text ends. */
  lead?: string | undefined
  /** It can't be read again for the moment. */
  blocked?: boolean | undefined
}

/** Tells of a query that has failed, and repeats it. */
export function ReadingProblem({ query, message, lead, blocked = false }: ReadingProblemProps) {
  if (!query.error) return null
  const reason = describeError(query.error)
  return (
    <RetryAlert
      message={message ?? (lead ? `${lead}: ${reason}` : reason)}
      disabled={query.isFetching || blocked}
      onRetry={() => void query.refetch()}
    />
  )
}

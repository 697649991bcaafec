import { RetryAlert } from './retry-alert'

interface QueryProblemProps {
  query: { error: Error | null; isFetching: boolean; refetch: () => unknown }
  /** What to say, or what finds the words for the error, say `describeError`. */
  text: string | ((error: Error) => string)
  /** It can't be read again for the moment. */
  disabled?: boolean | undefined
}

/** Tells of a query that has failed, and repeats it. Draws nothing for one that hasn't. */
export function QueryErrorAlert({ query, text, disabled = false }: QueryProblemProps) {
  const { error, isFetching } = query
  if (!error) return null
  return (
    <RetryAlert
      message={typeof text === 'string' ? text : text(error)}
      disabled={isFetching || disabled}
      onRetry={() => void query.refetch()}
    />
  )
}

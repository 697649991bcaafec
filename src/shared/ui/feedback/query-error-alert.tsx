import { RetryAlert } from './retry-alert'

interface QueryErrorAlertProps {
  query: { error: Error | null; isFetching: boolean; refetch: () => unknown }
  /** The message, or a function that returns it, such as `describeError`. */
  text: string | ((error: Error) => string)
  disabled?: boolean | undefined
}

/** Shows why a query has failed, with a retry button. Renders nothing while there is no error. */
export function QueryErrorAlert({ query, text, disabled = false }: QueryErrorAlertProps) {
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

/*
 * Stands in for a page's content while its query has no data to show: a spinner while the query is
 * pending, otherwise a panel with a retry button.
 */
import { LoaderCircle, Radio } from 'lucide-react'
import { AppError } from '@/shared/api/errors/api-errors'
import { RetryPanel } from '@/shared/ui/feedback/retry-panel'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'

interface StreamerLoadStateProps {
  /**
   * A subset of a query result, so a page can pass its whole query object.
   */
  query: {
    isPending: boolean
    isFetching: boolean
    error: Error | null
    refetch: () => unknown
  }
  failureMessage: string
  notFoundMessage?: string
}

/** Shown while a page is loading or has failed to load. */
export function StreamerLoadState(props: StreamerLoadStateProps) {
  const { query, failureMessage, notFoundMessage = failureMessage } = props
  if (query.isPending) return <StatusPanel icon={Spinner} title="Загрузка…" role="status" />
  // Other errors get `failureMessage`, and so does a missing record if the page gave no text for
  // it.
  const isMissing = query.error instanceof AppError && query.error.code === 'NOT_FOUND'
  return (
    <RetryPanel
      icon={Radio}
      title={isMissing ? notFoundMessage : failureMessage}
      variant="outline"
      disabled={query.isFetching}
      onRetry={() => void query.refetch()}
    />
  )
}

function Spinner() {
  return <LoaderCircle className="icon spin" />
}

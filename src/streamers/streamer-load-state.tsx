import { LoaderCircle, Radio } from 'lucide-react'
import { AppError } from '@/shared/api/errors/api-errors'
import { RetryPanel } from '@/shared/ui/feedback/retry-panel'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'

interface StreamerLoadStateProps {
  /** What has been asked for and isn't there. */
  query: {
    isPending: boolean
    isFetching: boolean
    error: Error | null
    refetch: () => unknown
  }
  failureMessage: string
  notFoundMessage?: string
}

/** Stands in a page's place until there is something to show. */
export function StreamerLoadState(props: StreamerLoadStateProps) {
  const { query, failureMessage, notFoundMessage = failureMessage } = props
  if (query.isPending) return <StatusPanel icon={Spinner} title="Загрузка…" role="status" />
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

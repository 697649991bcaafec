import { LoaderCircle, Radio } from 'lucide-react'
import { AppError } from '@/shared/api/errors'
import { Button } from '@/shared/ui/button'
import { StatusPanel } from '@/shared/ui/status-screen'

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
    <StatusPanel
      icon={Radio}
      title={isMissing ? notFoundMessage : failureMessage}
      role="alert"
      actions={
        <Button
          variant="outline"
          disabled={query.isFetching}
          className="mt-3"
          onClick={() => void query.refetch()}
        >
          Повторить
        </Button>
      }
    />
  )
}

function Spinner() {
  return <LoaderCircle className="icon spin" />
}

/*
 * Wraps a page in the shared error boundary and supplies the screen shown when rendering it
 * throws. The boundary hands its fallback a retry callback, which travels through the failed page
 * to the retry button.
 */
import type { ReactNode } from 'react'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { RetryPanel } from '@/shared/ui/feedback/retry-panel'
import { homeLink, StatusScreen } from '@/shared/ui/feedback/status-screen'
import { PageReady } from '../routes/page-ready'

interface RouteErrorBoundaryProps {
  /** Changes with every navigation, which clears the error. */
  resetKey: string
  children: ReactNode
}

export function RouteErrorBoundary(props: RouteErrorBoundaryProps) {
  // `fallback` stands after the spread, which passes on `resetKey` and `children`. React
  // boundaries catch errors of rendering and effects, not those of event handlers or promises.
  return <ErrorBoundary {...props} fallback={(tryAgain) => <FailedPage tryAgain={tryAgain} />} />
}

function FailedPage({ tryAgain }: { tryAgain: () => void }) {
  return (
    <StatusScreen>
      <PageReady />
      <RetryPanel
        title="Не удалось открыть страницу"
        description="Обновите страницу или вернитесь на главную, чтобы продолжить."
        action="Обновить страницу"
        onRetry={tryAgain}
        secondaryAction={homeLink}
      />
    </StatusScreen>
  )
}

import { CircleAlert, RotateCw } from 'lucide-react'
import { Component, type ReactNode } from 'react'
import { StatusActions, StatusPanel, StatusScreen } from '@/shared/ui/status-screen'
import { PageReady } from '../routes/page-ready'

interface RouteErrorBoundaryProps {
  /** New for every navigation: the next one leaves the failed page behind. */
  resetKey: string
  children: ReactNode
}

export class RouteErrorBoundary extends Component<RouteErrorBoundaryProps, { hasError: boolean }> {
  override state = { hasError: false }

  static getDerivedStateFromError() {
    return { hasError: true }
  }

  override componentDidUpdate(previous: RouteErrorBoundaryProps): void {
    if (this.state.hasError && previous.resetKey !== this.props.resetKey) {
      this.setState({ hasError: false })
    }
  }

  override render(): ReactNode {
    return this.state.hasError ? <FailedPage /> : this.props.children
  }
}

function FailedPage() {
  return (
    <StatusScreen>
      <PageReady />
      <StatusPanel
        icon={CircleAlert}
        role="alert"
        title="Не удалось открыть страницу"
        description="Обновите страницу или вернитесь на главную, чтобы продолжить."
        actions={
          <StatusActions
            primary={{
              kind: 'button',
              label: 'Обновить страницу',
              icon: RotateCw,
              onClick: () => location.reload(),
            }}
            secondary={{ kind: 'link', to: '/', label: 'На главную' }}
          />
        }
      />
    </StatusScreen>
  )
}

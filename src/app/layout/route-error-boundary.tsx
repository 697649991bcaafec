import { CircleAlert, RotateCw } from 'lucide-react'
import type { ReactNode } from 'react'
import { SlotBoundary } from '@/shared/ui/slot-boundary'
import { StatusActions, StatusPanel, StatusScreen } from '@/shared/ui/status-screen'
import { PageReady } from '../routes/page-ready'

interface RouteErrorBoundaryProps {
  /** New for every navigation: the next one leaves the failed page behind. */
  resetKey: string
  children: ReactNode
}

export function RouteErrorBoundary(props: RouteErrorBoundaryProps) {
  return <SlotBoundary {...props} problem={(tryAgain) => <FailedPage tryAgain={tryAgain} />} />
}

function FailedPage({ tryAgain }: { tryAgain: () => void }) {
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
              onClick: tryAgain,
            }}
            secondary={{ kind: 'link', to: '/', label: 'На главную' }}
          />
        }
      />
    </StatusScreen>
  )
}

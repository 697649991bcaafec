import { Hammer } from 'lucide-react'
import { StatusActions, StatusPanel, StatusScreen } from '@/shared/ui/status-screen'

/** Keeps the place of a page that isn't built yet. */
export function PlannedPage() {
  return (
    <StatusScreen>
      <StatusPanel
        icon={Hammer}
        title="Раздел скоро откроется"
        description="Мы его ещё строим. Загляните чуть позже, а пока вернитесь на главную."
        actions={<StatusActions primary={{ kind: 'link', to: '/', label: 'На главную' }} />}
      />
    </StatusScreen>
  )
}

import { Hammer } from 'lucide-react'
import { StatusPanel } from '@/shared/ui/status-screen'

/** Keeps the place of a section that isn't built yet. */
export function PlannedSection() {
  return (
    <StatusPanel
      icon={Hammer}
      headingLevel="h2"
      title="Раздел скоро откроется"
      description="Мы его ещё строим. Загляните чуть позже, а пока выберите другой раздел."
    />
  )
}

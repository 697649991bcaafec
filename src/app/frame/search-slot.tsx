import type { ReactNode } from 'react'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { SlotBoundary } from '../layout/slot-boundary'

/** The search of anime and people. Until the catalogue brings it, its place in the header is empty. */
const search: ReactNode = null

/** The search's place, in the bar or in the phone's panel. When its script doesn't load, only this place says so. */
export function SearchSlot() {
  return (
    <SlotBoundary
      problem={<RetryAlert message="Поиск не загрузился" onRetry={() => location.reload()} />}
    >
      {search}
    </SlotBoundary>
  )
}

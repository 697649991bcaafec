import { clsx } from 'clsx'
import type { Delivery } from './use-outbox'

interface DeliveryStatusProps {
  delivery: Delivery
  /** Whether it is the last element of the chat. */
  isLast: boolean
  onRetry: () => void
}

/** Shown below an own message that isn't confirmed yet. */
export function DeliveryStatus({ delivery, isLast, onRetry }: DeliveryStatusProps) {
  if (delivery.status === 'confirmed') return null
  if (delivery.status === 'pending') {
    return <p className={clsx('type-meta unsent', isLast && 'passing')}>Отправляется…</p>
  }
  return (
    <p role="alert" className="type-meta unsent">
      {delivery.status === 'rejected' ? delivery.reason : 'Отправка не подтверждена.'}{' '}
      <button type="button" className="link" onClick={onRetry}>
        Повторить
      </button>
    </p>
  )
}

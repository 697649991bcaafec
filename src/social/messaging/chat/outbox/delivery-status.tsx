import { clsx } from 'clsx'
import type { Delivery } from './use-outbox'

interface DeliveryLineProps {
  delivery: Delivery
  /** Whether nothing stands below it. */
  isLast: boolean
  onRetry: () => void
}

/** Stands below an own message that hasn't arrived yet, and says how far it has come. */
export function DeliveryStatus({ delivery, isLast, onRetry }: DeliveryLineProps) {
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

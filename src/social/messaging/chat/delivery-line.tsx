import { clsx } from 'clsx'
import { deliveryOf, type OutgoingMessage } from './use-outbox'

interface DeliveryLineProps {
  message: OutgoingMessage
  /** Whether nothing stands below it. */
  isLast: boolean
  onRetry: () => void
}

/** Stands below an own message that hasn't arrived yet, and says how far it has come. */
export function DeliveryLine({ message, isLast, onRetry }: DeliveryLineProps) {
  const delivery = deliveryOf(message)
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

import { clsx } from 'clsx'
import type { MouseEvent } from 'react'
import { useDraft } from '@/shared/drafts/use-draft'
import { deliveryOf, type Outbox, type OutgoingMessage } from './use-outbox'

interface DeliveryLineProps {
  message: OutgoingMessage
  outbox: Outbox
  /** Whether nothing stands below it. */
  isLast: boolean
  onRetry: () => void
}

/** Stands below an own message that hasn't arrived yet: how far it has come, and what can be done about it. */
export function DeliveryLine({ message, outbox, isLast, onRetry }: DeliveryLineProps) {
  const field = useDraft(['message', ...outbox.chat], '')
  const { id, body } = message
  const delivery = deliveryOf(message)
  if (delivery.status === 'pending') {
    return <p className={clsx('type-meta unsent', isLast && 'passing')}>Отправляется…</p>
  }
  const takeBack = ({ currentTarget }: MouseEvent) => {
    // The button goes with its message.
    currentTarget.closest('.chat-list')?.parentElement?.querySelector('textarea')?.focus()
    outbox.remove(id)
    field.setValue((text) => (text === '' ? body : `${body}\n${text}`))
  }
  return (
    <p role="alert" className="type-meta unsent">
      {delivery.status === 'rejected' ? delivery.reason : 'Отправка не подтверждена.'}{' '}
      <button type="button" className="link" onClick={onRetry}>
        Повторить
      </button>{' '}
      <button type="button" className="link" onClick={takeBack}>
        Изменить
      </button>
    </p>
  )
}

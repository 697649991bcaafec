/*
 * Renders a check mark with the owned label, which is also exported so that other text can match
 * it.
 */
import { clsx } from 'clsx'
import { Check } from 'lucide-react'
import './shop-item.css'

export const ownedLabel = 'Приобретено'

/** Shown in place of the price. */
export function OwnedBadge({ className }: { className?: string }) {
  return (
    <span className={clsx('price', className)}>
      <Check className="icon icon-sm" />
      {ownedLabel}
    </span>
  )
}

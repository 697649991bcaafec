import { clsx } from 'clsx'
import { Check } from 'lucide-react'
import './shop-item.css'

export const ownedLabel = 'Приобретено'

/** Stands under a thing that the viewer has, where others have their price. */
export function OwnedBadge({ className }: { className?: string }) {
  return (
    <span className={clsx('price', className)}>
      <Check className="icon icon-sm" />
      {ownedLabel}
    </span>
  )
}

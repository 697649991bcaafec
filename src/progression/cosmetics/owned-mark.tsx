import { clsx } from 'clsx'
import { Check } from 'lucide-react'
import './shop-item.css'

export const ownedText = 'Приобретено'

/** Stands under a thing that the viewer has, where others have their price. */
export function OwnedMark({ className }: { className?: string }) {
  return (
    <span className={clsx('price', className)}>
      <Check className="icon icon-sm" />
      {ownedText}
    </span>
  )
}

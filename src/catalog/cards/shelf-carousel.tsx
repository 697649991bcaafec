/*
 * Draws a sideways-scrolling list with a button at either end. `useShelfScroll` supplies the
 * list's ref and tells in which directions there is more to see; that disables the buttons and
 * fills `data-more`, while a click goes back through its `scroll`. The skeleton makes placeholder
 * items for a list that is still loading.
 */
import { clsx } from 'clsx'
import { ChevronLeft, ChevronRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { SelectiveHydration } from './selective-hydration'
import { useShelfScroll } from './use-shelf-scroll'

interface HomeShelfProps {
  /** A key for scroll restoration. With a key, the items have to be there at the first render. */
  name?: string | undefined
  /** List items. */
  children: ReactNode
  className?: string | undefined
  listClassName?: string | undefined
}

/** A row of cards that scrolls sideways, with buttons on wide screens. */
export function HomeShelf({ name, children, className, listClassName }: HomeShelfProps) {
  const { ref, canScrollLeft, canScrollRight, scroll } = useShelfScroll(name)
  // Becomes "before", "after", "before after" or an empty string: a row at its left end with more
  // cards to the right gives "after".
  const more = [canScrollLeft && 'before', canScrollRight && 'after'].filter(Boolean).join(' ')
  return (
    <div className={clsx('shelf', className)} data-more={more}>
      <ShelfScrollButton direction="left" disabled={!canScrollLeft} onScroll={scroll} />
      <ul ref={ref} className={listClassName}>
        <SelectiveHydration>{children}</SelectiveHydration>
      </ul>
      <ShelfScrollButton direction="right" disabled={!canScrollRight} onScroll={scroll} />
    </div>
  )
}

const directions = {
  left: { label: 'Прокрутить влево', icon: ChevronLeft, className: 'back' },
  right: { label: 'Прокрутить вправо', icon: ChevronRight, className: undefined },
}

interface ShelfScrollButtonProps {
  direction: keyof typeof directions
  disabled: boolean
  onScroll: (direction: keyof typeof directions) => void
}

function ShelfScrollButton({ direction, disabled, onScroll }: ShelfScrollButtonProps) {
  const { label, icon: Icon, className } = directions[direction]
  return (
    <Button
      variant="secondary"
      size="icon"
      className={clsx('shelf-btn max-sm:hidden', className)}
      aria-label={label}
      disabled={disabled}
      onClick={() => onScroll(direction)}
    >
      <Icon className="icon" />
    </Button>
  )
}

/**
 * Returns bare `li` elements, so the caller has to put a list around them. The items are identical
 * and keep their order, so the index is enough as a key; a count of 0 draws nothing.
 */
export function ShelfSkeleton({ count, card }: { count: number; card: ReactNode }) {
  return Array.from({ length: count }, (_, key) => key).map((key) => <li key={key}>{card}</li>)
}

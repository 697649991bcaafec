import { type RefObject, useEffect, useEffectEvent } from 'react'

/** What hangs from a trigger closes when the viewer scrolls anything else, or when its trigger is carried away from it. */
export function useDismissOnScroll(
  open: boolean,
  onClose: () => void,
  trigger: RefObject<HTMLElement | null>,
  panel: RefObject<HTMLElement | null>,
): void {
  const close = useEffectEvent(onClose)
  useEffect(() => {
    if (!open) return
    const onMove = ({ target }: Event) => {
      if (!panel.current?.contains(target as Node)) close()
    }
    const start = trigger.current?.getBoundingClientRect()
    // A chat also scrolls for a new message, and the page to stay in place while something comes in above.
    const onScroll = ({ target }: Event) => {
      if (!trigger.current || !(target as Node).contains(trigger.current)) return
      if (hasMoved(trigger.current.getBoundingClientRect(), start)) close()
    }
    document.addEventListener('wheel', onMove, { passive: true })
    document.addEventListener('touchmove', onMove, { passive: true })
    // Captured, because the scrolling of inner areas doesn't bubble.
    window.addEventListener('scroll', onScroll, true)
    return () => {
      document.removeEventListener('wheel', onMove)
      document.removeEventListener('touchmove', onMove)
      window.removeEventListener('scroll', onScroll, true)
    }
  }, [open, panel, trigger])
}

/** In pixels. A button that is pressed shrinks a little: that is no move. */
const pressLeeway = 4

export function hasMoved(now: DOMRect, start: DOMRect = now): boolean {
  return Math.max(Math.abs(now.top - start.top), Math.abs(now.left - start.left)) > pressLeeway
}

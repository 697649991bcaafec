import { type RefObject, useEffect, useEffectEvent } from 'react'

/** Closes an anchored overlay when the viewer scrolls outside it, or when its trigger moves away. */
export function useDismissOnScroll(
  open: boolean,
  onClose: () => void,
  trigger: RefObject<HTMLElement | null>,
  panel: RefObject<HTMLElement | null>,
): void {
  const close = useEffectEvent(onClose)
  useEffect(() => {
    if (!open) return
    const onUserScroll = ({ target }: Event) => {
      if (!panel.current?.contains(target as Node)) close()
    }
    const start = trigger.current?.getBoundingClientRect()
    // Not every scroll moves the trigger: chats scroll to new messages, and pages for scroll anchoring.
    const onScroll = ({ target }: Event) => {
      if (!trigger.current || !(target as Node).contains(trigger.current)) return
      if (hasMoved(trigger.current.getBoundingClientRect(), start)) close()
    }
    document.addEventListener('wheel', onUserScroll, { passive: true })
    document.addEventListener('touchmove', onUserScroll, { passive: true })
    // Scroll events of inner containers don't bubble, but can be captured.
    window.addEventListener('scroll', onScroll, true)
    return () => {
      document.removeEventListener('wheel', onUserScroll)
      document.removeEventListener('touchmove', onUserScroll)
      window.removeEventListener('scroll', onScroll, true)
    }
  }, [open, panel, trigger])
}

/** In pixels: a pressed button shrinks a little. */
const tolerance = 4

export function hasMoved(now: DOMRect, start: DOMRect = now): boolean {
  return Math.max(Math.abs(now.top - start.top), Math.abs(now.left - start.left)) > tolerance
}

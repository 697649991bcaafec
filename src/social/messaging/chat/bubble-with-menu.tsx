import { type PointerEvent, type ReactNode, useEffect, useRef, useState } from 'react'
import { useBusyWhile } from '@/shared/ui/busy-hands'
import { mergeClassNames } from '@/shared/ui/class-names'
import { onDemand, useOnDemand } from '@/shared/ui/on-demand/on-demand'

const panel = onDemand(() => import('./bubble-menu-panel'))

/** How long a finger rests on a bubble until its menu opens, in milliseconds. */
const longPress = 700

interface BubbleWithMenuProps {
  className: string
  /** The rows of the menu. */
  actions: ReactNode
  children: ReactNode
}

/** A bubble with a menu of what can be done with its message, opened as the platform opens such menus. */
export function BubbleWithMenu({ className, actions, children }: BubbleWithMenuProps) {
  const bubble = useRef<HTMLElement>(null)
  const press = useRef<ReturnType<typeof setTimeout>>(undefined)
  const [isOpen, setOpen] = useState(false)
  const [place, setPlace] = useState<{ left: number; top: number }>()
  const menu = useOnDemand(panel, isOpen, () => setOpen(false))
  useEffect(() => () => clearTimeout(press.current), [])
  useBusyWhile(isOpen)

  const release = () => clearTimeout(press.current)
  const openAt = ({ clientX: left, clientY: top }: { clientX: number; clientY: number }) => {
    release()
    setPlace({ left, top })
    setOpen(true)
  }
  // Not every phone asks for a menu by itself.
  const hold = (event: PointerEvent) => {
    if (event.pointerType === 'mouse') return
    release()
    press.current = setTimeout(openAt, longPress, event)
  }

  return (
    <>
      <article
        ref={bubble}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard opens the menu from here
        tabIndex={0}
        aria-haspopup="menu"
        className={mergeClassNames(
          className,
          'pointer-coarse:select-none pointer-coarse:[-webkit-touch-callout:none]',
        )}
        onContextMenu={(event) => {
          event.preventDefault()
          openAt(event)
        }}
        onPointerDown={hold}
        onPointerUp={release}
        onPointerCancel={release}
      >
        {children}
      </article>
      {menu && place && (
        <menu.BubbleMenuPanel isOpen={isOpen} setOpen={setOpen} place={place} bubble={bubble}>
          {actions}
        </menu.BubbleMenuPanel>
      )}
    </>
  )
}

import { clsx } from 'clsx'
import { type PointerEvent, type ReactNode, useEffect, useRef, useState } from 'react'
import { onDemand, useOnDemand } from '@/shared/ui/on-demand/on-demand'

const menuCode = onDemand(() => import('./bubble-menu'))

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
  const isHeld = useRef(false)
  const [place, setPlace] = useState<{ clientX: number; clientY: number }>()
  const menu = useOnDemand(menuCode, place !== undefined, () => setPlace(undefined))
  useEffect(() => () => clearTimeout(press.current), [])

  const release = () => clearTimeout(press.current)
  const openAt = ({ clientX, clientY }: { clientX: number; clientY: number }) => {
    release()
    setPlace({ clientX, clientY })
  }
  // Not every phone asks for a menu by itself.
  const hold = (event: PointerEvent) => {
    isHeld.current = false
    if (event.pointerType === 'mouse') return
    release()
    press.current = setTimeout(() => {
      isHeld.current = true
      openAt(event)
    }, longPress)
  }

  return (
    <>
      <article
        ref={bubble}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard opens the menu from here
        tabIndex={0}
        aria-haspopup="menu"
        className={clsx(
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
        onClickCapture={(event) => {
          // Lifting the finger that opened the menu follows no link.
          if (!isHeld.current) return
          isHeld.current = false
          event.preventDefault()
          event.stopPropagation()
        }}
      >
        {children}
      </article>
      {menu && place && (
        <menu.BubbleMenu place={place} bubble={bubble}>
          {actions}
        </menu.BubbleMenu>
      )}
    </>
  )
}

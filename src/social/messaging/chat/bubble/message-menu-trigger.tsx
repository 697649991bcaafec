import { clsx } from 'clsx'
import { type ReactNode, use, useEffect, useRef, useState } from 'react'
import { onDemand, useOnDemand } from '@/shared/ui/on-demand/on-demand'
import { PauseAutoScrollContext } from '../list/use-chat-scroll'

const menuCode = onDemand(() => import('./message-menu'))

/** How long a finger rests on a bubble until its menu opens, in milliseconds. */
const longPress = 700

/** In the window. */
type Place = Pick<MouseEvent, 'clientX' | 'clientY'>

interface BubbleWithMenuProps {
  className: string
  /** The rows of the menu. */
  actions: ReactNode
  children: ReactNode
}

/** A bubble with a menu of what can be done with its message, opened as the platform opens such menus. */
export function MessageMenuTrigger({ className, actions, children }: BubbleWithMenuProps) {
  const bubble = useRef<HTMLElement>(null)
  const isHeld = useRef(false)
  const [finger, setFinger] = useState<Place>()
  const [place, setPlace] = useState<Place>()
  const menu = useOnDemand(menuCode, place !== undefined, () => setPlace(undefined))
  const holdMessages = use(PauseAutoScrollContext)
  useEffect(() => {
    if (!finger) return
    // What comes in meanwhile doesn't carry the bubble away from under it.
    const letMessagesGo = holdMessages?.()
    // Not every phone asks for a menu by itself.
    const timer = setTimeout(() => {
      isHeld.current = true
      setPlace(finger)
    }, longPress)
    return () => {
      clearTimeout(timer)
      letMessagesGo?.()
    }
  }, [finger, holdMessages])
  const release = () => setFinger(undefined)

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
          release()
          setPlace({ clientX: event.clientX, clientY: event.clientY })
        }}
        onPointerDown={({ pointerType, clientX, clientY }) => {
          isHeld.current = false
          if (pointerType !== 'mouse') setFinger({ clientX, clientY })
        }}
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
        <menu.MessageMenu place={place} bubble={bubble}>
          {actions}
        </menu.MessageMenu>
      )}
    </>
  )
}

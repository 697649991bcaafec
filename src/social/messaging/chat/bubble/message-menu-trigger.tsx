import { clsx } from 'clsx'
import { type ReactNode, use, useEffect, useRef, useState } from 'react'
import { onDemand, useOnDemand } from '@/shared/ui/on-demand/on-demand'
import { PauseAutoScrollContext } from '../list/use-chat-scroll'

const messageMenu = onDemand(() => import('./message-menu'))

/** How long a long press takes, in milliseconds. */
const longPressMs = 700

/** Viewport coordinates. */
type Position = Pick<MouseEvent, 'clientX' | 'clientY'>

interface MessageMenuTriggerProps {
  className: string
  /** Menu items. */
  actions: ReactNode
  children: ReactNode
}

/** A message bubble with a context menu. It opens by right click, long press or the keyboard's menu key. */
export function MessageMenuTrigger({ className, actions, children }: MessageMenuTriggerProps) {
  const bubble = useRef<HTMLElement>(null)
  const isLongPress = useRef(false)
  const [touch, setTouch] = useState<Position>()
  const [position, setPosition] = useState<Position>()
  const menu = useOnDemand(messageMenu, position !== undefined, () => setPosition(undefined))
  const pauseAutoScroll = use(PauseAutoScrollContext)
  useEffect(() => {
    if (!touch) return
    // New messages must not move the bubble away from under the finger.
    const resumeAutoScroll = pauseAutoScroll?.()
    // Not every phone fires `contextmenu` on a long press.
    const timer = setTimeout(() => {
      isLongPress.current = true
      setPosition(touch)
    }, longPressMs)
    return () => {
      clearTimeout(timer)
      resumeAutoScroll?.()
    }
  }, [touch, pauseAutoScroll])
  const endPress = () => setTouch(undefined)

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
          endPress()
          setPosition({ clientX: event.clientX, clientY: event.clientY })
        }}
        onPointerDown={({ pointerType, clientX, clientY }) => {
          isLongPress.current = false
          if (pointerType !== 'mouse') setTouch({ clientX, clientY })
        }}
        onPointerUp={endPress}
        onPointerCancel={endPress}
        onClickCapture={(event) => {
          // Lifting the finger after a long press must not open a link.
          if (!isLongPress.current) return
          isLongPress.current = false
          event.preventDefault()
          event.stopPropagation()
        }}
      >
        {children}
      </article>
      {menu && position && (
        <menu.MessageMenu position={position} bubble={bubble}>
          {actions}
        </menu.MessageMenu>
      )}
    </>
  )
}

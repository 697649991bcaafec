/*
 * Puts the chat over the film: a button to open it, popups for messages, and a section with the
 * whole panel. The section stays mounted while closed and is merely inert, so the panel keeps its
 * state. Focus moves between the open and close buttons along with `isOpen`.
 */
import { MessageCircle, X } from 'lucide-react'
import { type KeyboardEvent, useId, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { Button } from '@/shared/ui/controls/button'
import { MessagePopups } from './message-popups'
import { WatchChatPanel, type WatchChatProps } from './watch-chat-panel'

interface WatchChatOverlayProps extends WatchChatProps {
  controlsVisible: boolean
}

/** The room's chat over the fullscreen player. */
export function WatchChatOverlay({ controlsVisible, ...chat }: WatchChatOverlayProps) {
  const [isOpen, setOpen] = useState(false)
  const id = useId()
  const openButton = useRef<HTMLButtonElement>(null)
  const closeButton = useRef<HTMLButtonElement>(null)
  // The button is out of reach while the player's controls are hidden or the chat is already open.
  const canOpen = controlsVisible && !isOpen

  function open(): void {
    // The close button sits in a section that is inert until this state is rendered, and an inert
    // element can't take focus. The render therefore has to finish before the next line.
    flushSync(() => setOpen(true))
    closeButton.current?.focus()
  }
  function close(): void {
    // Rendered at once for the same reason: the open button is inert as long as the chat is open.
    flushSync(() => setOpen(false))
    openButton.current?.focus()
  }
  function closeByEscape(event: KeyboardEvent): void {
    if (event.key !== 'Escape') return
    // Escape is used up here, so that React handlers further out don't act on the same key press.
    event.preventDefault()
    event.stopPropagation()
    close()
  }
  return (
    <div className="chat-over-film">
      <Button
        ref={openButton}
        variant="secondary"
        size="icon"
        className="on-media"
        aria-label="Открыть чат"
        aria-expanded={isOpen}
        aria-controls={id}
        inert={!canOpen}
        onClick={open}
      >
        <MessageCircle className="icon" />
      </Button>
      <MessagePopups chat={chat.chat} isChatOpen={isOpen} />
      <section
        id={id}
        className="chat"
        aria-label="Чат комнаты"
        inert={!isOpen}
        onKeyDown={closeByEscape}
      >
        <header className="chat-head">
          <h2 className="type-card">Чат</h2>
          <Button
            ref={closeButton}
            variant="ghost"
            size="icon"
            className="-mr-2 ml-auto"
            aria-label="Закрыть чат"
            onClick={close}
          >
            <X className="icon" />
          </Button>
        </header>
        <WatchChatPanel {...chat} />
      </section>
    </div>
  )
}

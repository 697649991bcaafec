import { useEffect, useState, useSyncExternalStore } from 'react'

/** After a dialog the focus finds its way back, and the viewer has a look at the page. */
const breatherMs = 500
/** Who hasn't typed for so long has finished, unless the text still stands in the field. */
const typingPauseMs = 3000

let openCount = 0
const listeners = new Set<() => void>()

function change(by: number): void {
  openCount += by
  for (const listener of listeners) listener()
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

/** Counts a dialog, a menu or a panel among what the viewer has opened. */
export function useBusyWhile(isOpen: boolean): void {
  useEffect(() => {
    if (!isOpen) return
    change(1)
    return () => void setTimeout(change, breatherMs, -1)
  }, [isOpen])
}

export const hasOpened = () => openCount > 0

/** Whether the viewer is busy with something open or with a text. A dialog that nobody asked for waits for its end. */
export function useBusyHands(): boolean {
  const isUsingOpened = useSyncExternalStore(subscribe, hasOpened, () => false)
  const isTyping = useTyping()
  return isUsingOpened || isTyping
}

function useTyping(): boolean {
  const [isTyping, setTyping] = useState(false)
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>
    const waitForPause = () => {
      timer = setTimeout(() => {
        if (isWriting(document.activeElement)) waitForPause()
        else setTyping(false)
      }, typingPauseMs)
    }
    const follow = () => {
      setTyping(true)
      clearTimeout(timer)
      waitForPause()
    }
    document.addEventListener('input', follow)
    return () => {
      document.removeEventListener('input', follow)
      clearTimeout(timer)
    }
  }, [])
  return isTyping
}

function isWriting(field: Element | null): boolean {
  const isField = field instanceof HTMLTextAreaElement || field instanceof HTMLInputElement
  // Only a field for text has a caret.
  return isField && field.selectionStart !== null && field.value !== ''
}

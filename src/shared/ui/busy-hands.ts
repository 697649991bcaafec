import { useEffect, useState, useSyncExternalStore } from 'react'

/** After a dialog the focus finds its way back, and the viewer has a look at the page. */
const breatherMs = 500
/** Who hasn't pressed anything for so long rests, unless a text still stands in the field that they are in. */
const pauseMs = 3000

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

/**
 * Whether the viewer has something open, writes, or clicks their way through the pages. A dialog that nobody
 * asked for waits until they rest: it would take the next press, or the rest of a sentence.
 */
export function useBusyHands(): boolean {
  const isUsingOpened = useSyncExternalStore(subscribe, hasOpened, () => false)
  const isPressing = usePresses()
  return isUsingOpened || isPressing
}

function usePresses(): boolean {
  const [isPressing, setPressing] = useState(false)
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>
    const waitForPause = () => {
      timer = setTimeout(() => {
        if (isWriting(document.activeElement)) waitForPause()
        else setPressing(false)
      }, pauseMs)
    }
    const follow = () => {
      setPressing(true)
      clearTimeout(timer)
      waitForPause()
    }
    const listening = new AbortController()
    const { signal } = listening
    document.addEventListener('keydown', follow, { signal, capture: true })
    document.addEventListener('pointerdown', follow, { signal, capture: true })
    return () => {
      listening.abort()
      clearTimeout(timer)
    }
  }, [])
  return isPressing
}

function isWriting(field: Element | null): boolean {
  const isField = field instanceof HTMLTextAreaElement || field instanceof HTMLInputElement
  // Only a field for text has a caret.
  return isField && field.selectionStart !== null && field.value !== ''
}

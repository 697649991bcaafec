import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react'

/** After a dialog the focus finds its way back, and the viewer has a look at the page. */
const breatherMs = 500
/** A viewer who hasn't pressed anything for so long rests, unless a text still stands in the field that they are in. */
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

/** Counts something as open until the returned function is called. */
function holdOpen(): () => void {
  change(1)
  return () => void setTimeout(change, breatherMs, -1)
}

/** Counts a dialog, a menu or a panel among what is open, or a film that plays. */
export function useBusyWhile(isOpen: boolean): void {
  useEffect(() => (isOpen ? holdOpen() : undefined), [isOpen])
}

const hasOpened = () => openCount > 0

/**
 * Whether a dialog that opens by itself may be open now. It waits until the viewer has nothing open, doesn't write and
 * doesn't click their way through the pages: it would take the next press, or the rest of a sentence. `isDue` is asked
 * last; its dialog takes the turn at once, so that two that have waited for the same pause don't open together.
 */
export function useTurn(isWaiting: boolean, isDue = () => true): boolean {
  const isUsingOpened = useSyncExternalStore(subscribe, hasOpened, () => false)
  const isBusy = usePresses() || isUsingOpened
  const [hasTurn, setTurn] = useState(false)
  const endTurn = useRef<() => void>(undefined)
  const takeTurn = useEffectEvent(() => {
    if (hasOpened() || !isDue()) return
    endTurn.current = holdOpen()
    setTurn(true)
  })
  useEffect(() => {
    if (isWaiting && !isBusy) takeTurn()
  }, [isWaiting, isBusy])
  useEffect(() => {
    if (!isWaiting) return
    return () => {
      endTurn.current?.()
      endTurn.current = undefined
      setTurn(false)
    }
  }, [isWaiting])
  return isWaiting && hasTurn
}

function usePresses(): boolean {
  const [isPressing, setPressing] = useState(false)
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>
    const waitForPause = () => {
      timer = setTimeout(() => {
        if (isWriting()) waitForPause()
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
    // Dictated text and some keyboards press no keys. Not while capturing: React draws right after this listener, and
    // before it has heard of the text itself that would take it out of the field again.
    document.addEventListener('input', follow, { signal })
    // They may have begun before this was here to see it.
    if (isWriting()) follow()
    return () => {
      listening.abort()
      clearTimeout(timer)
    }
  }, [])
  return isPressing
}

/** Whether a text stands in the field that the viewer is in. */
export function isWriting(): boolean {
  const field = document.activeElement
  const isField = field instanceof HTMLTextAreaElement || field instanceof HTMLInputElement
  // Only a field for text has a caret.
  return isField && field.selectionStart !== null && field.value !== ''
}

import { useEffect, useEffectEvent, useState } from 'react'

/** After a dialog the focus finds its way back, and the viewer has a look at the page. */
const breatherMs = 500
/** A viewer who hasn't pressed anything for so long rests, unless a text still stands in the field that they are in. */
const pauseMs = 3000
/** How often a dialog that waits for its turn looks whether the viewer rests. */
const lookEveryMs = 1000

let openCount = 0
let lastPress = Number.NEGATIVE_INFINITY
// Dictated text and some keyboards press no keys.
for (const act of ['keydown', 'pointerdown', 'input']) {
  // The server, which draws pages with the same modules, has no hands to watch.
  globalThis.addEventListener?.(act, notePress, true)
}

function notePress(): void {
  lastPress = performance.now()
}

/** Counts something as open until the returned function is called. */
function holdOpen(): () => void {
  openCount += 1
  return () =>
    void setTimeout(() => {
      openCount -= 1
    }, breatherMs)
}

/** Counts a dialog, a menu or a panel among what is open, or a film that plays. */
export function usePauseDialogQueue(isOpen: boolean): void {
  useEffect(() => (isOpen ? holdOpen() : undefined), [isOpen])
}

const isBusy = () => openCount > 0 || isTyping() || performance.now() - lastPress < pauseMs

/**
 * Whether a dialog that opens by itself may be open now. It waits until the viewer has nothing open, doesn't write and
 * doesn't click their way through the pages: it would take the next press, or the rest of a sentence. `isDue` is asked
 * last; its dialog takes the turn at once, so that two that have waited for the same pause don't open together.
 */
export function useDialogQueue(isWaiting: boolean, isDue = () => true): boolean {
  const [hasTurn, setTurn] = useState(false)
  const askWhetherDue = useEffectEvent(isDue)
  useEffect(() => {
    if (!isWaiting) return
    let endTurn = () => {}
    const look = () => {
      if (isBusy() || !askWhetherDue()) return
      clearInterval(timer)
      endTurn = holdOpen()
      setTurn(true)
    }
    const timer = setInterval(look, lookEveryMs)
    look()
    return () => {
      clearInterval(timer)
      endTurn()
      setTurn(false)
    }
  }, [isWaiting])
  return isWaiting && hasTurn
}

/** Whether a text stands in the field that the viewer is in. */
export function isTyping(): boolean {
  const field = document.activeElement
  const isField = field instanceof HTMLTextAreaElement || field instanceof HTMLInputElement
  // Only a field for text has a caret.
  return isField && field.selectionStart !== null && field.value !== ''
}

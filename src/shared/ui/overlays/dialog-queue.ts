import { useEffect, useEffectEvent, useState } from 'react'

/** After an overlay closes: time to restore the focus, and for the viewer to see the page. */
const gapMs = 500
/** Without input for this long the viewer is idle, unless the focused field has text in it. */
const idleMs = 3000
const pollMs = 1000

let blockerCount = 0
let lastInput = Number.NEGATIVE_INFINITY
// Dictation and some virtual keyboards send no key events.
for (const type of ['keydown', 'pointerdown', 'input']) {
  // Missing during server rendering.
  globalThis.addEventListener?.(type, recordInput, true)
}

function recordInput(): void {
  lastInput = performance.now()
}

/** Blocks the queue until the returned function is called. */
function block(): () => void {
  blockerCount += 1
  return () =>
    void setTimeout(() => {
      blockerCount -= 1
    }, gapMs)
}

/** For open dialogs, menus and panels, and for playing videos. */
export function usePauseDialogQueue(isActive: boolean): void {
  useEffect(() => (isActive ? block() : undefined), [isActive])
}

const isBusy = () => blockerCount > 0 || isTyping() || performance.now() - lastInput < idleMs

/**
 * Whether a dialog that opens without a user action may be open now. Such dialogs open one at a time, once the viewer
 * is idle and no other overlay is open: they would catch the next click or keystroke. `isDue` is checked last, right
 * before the dialog opens.
 */
export function useDialogQueue(isWaiting: boolean, isDue = () => true): boolean {
  const [canOpen, setCanOpen] = useState(false)
  const checkDue = useEffectEvent(isDue)
  useEffect(() => {
    if (!isWaiting) return
    let unblock = () => {}
    const tryToOpen = () => {
      if (isBusy() || !checkDue()) return
      clearInterval(timer)
      unblock = block()
      setCanOpen(true)
    }
    const timer = setInterval(tryToOpen, pollMs)
    tryToOpen()
    return () => {
      clearInterval(timer)
      unblock()
      setCanOpen(false)
    }
  }, [isWaiting])
  return isWaiting && canOpen
}

/** Whether the focused field has text in it. */
export function isTyping(): boolean {
  const field = document.activeElement
  const isField = field instanceof HTMLTextAreaElement || field instanceof HTMLInputElement
  // Only text fields have a selection.
  return isField && field.selectionStart !== null && field.value !== ''
}

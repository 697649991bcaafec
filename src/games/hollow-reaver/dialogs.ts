/** Dialogs that only the page closes, with its answer to a player who asks for it. */
const held = new Map<HTMLDialogElement, () => void>()
/** Those of them that should stand open; the last one lies on top. */
const standing = new Set<HTMLDialogElement>()

export function showGameDialog(dialog: HTMLDialogElement): void {
  if (held.has(dialog)) standing.add(dialog)
  if (!dialog.open) withoutTakingFocus(() => dialog.showModal())
}

export function closeGameDialog(dialog: HTMLDialogElement): void {
  standing.delete(dialog)
  withoutTakingFocus(() => dialog.close())
}

/**
 * A dialog moves the focus when it opens and closes. It would even take it from a field of the site's
 * page while the player writes there, unless nothing in the game can be focused at that moment.
 */
function withoutTakingFocus(act: () => void): void {
  const isElsewhere = !document.hasFocus()
  const places = document.querySelectorAll<HTMLElement>('html, dialog')
  for (const place of places) place.inert = isElsewhere
  act()
  for (const place of places) place.inert = false
}

/**
 * Leaves the closing of a dialog to the page. Escape and Android's back gesture get `answer` instead.
 *
 * Chromium lets a page refuse them only after a click. So Escape is stopped before it becomes a wish
 * to close, and a dialog that was closed all the same opens again.
 */
export function preventGameDialogClose(
  dialog: HTMLDialogElement,
  answer: () => void = () => {},
): void {
  if (held.size === 0) {
    window.addEventListener('keydown', holdEscape, { capture: true })
    window.addEventListener('focus', focusTopDialog)
  }
  held.set(dialog, answer)
  dialog.addEventListener('cancel', (event) => {
    event.preventDefault()
    answer()
  })
  dialog.addEventListener('close', () => {
    if (dialog.open || !standing.has(dialog)) return
    answer()
    if (standing.has(dialog)) dialog.showModal()
  })
}

function holdEscape(event: KeyboardEvent): void {
  const top = [...standing].at(-1)
  if (event.key !== 'Escape' || !top) return
  event.preventDefault()
  event.stopPropagation()
  if (!event.repeat) held.get(top)?.()
}

/** Gives the focus to a dialog that opened while the player was outside the game. */
function focusTopDialog(): void {
  const top = [...standing].at(-1)
  if (!top || document.activeElement !== document.body) return
  const place = top.hasAttribute('tabindex') ? top : top.querySelector('button')
  place?.focus()
}

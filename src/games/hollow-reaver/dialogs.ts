/** Dialogs that only the game may close, with the handler for the player's attempts. */
const held = new Map<HTMLDialogElement, () => void>()
/** Those that should be open; the last one is on top. */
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
 * Dialogs move the focus when they open and close, even out of a field on the site's page in which the player is
 * typing. They don't while nothing in the game can be focused.
 */
function withoutTakingFocus(act: () => void): void {
  const isElsewhere = !document.hasFocus()
  const places = document.querySelectorAll<HTMLElement>('html, dialog')
  for (const place of places) place.inert = isElsewhere
  act()
  for (const place of places) place.inert = false
}

/**
 * Keeps the player from closing a dialog: Escape and Android's back gesture call `answer` instead. Chromium lets a page
 * cancel them only after a click, so Escape is intercepted as a key, and a dialog that was closed anyway reopens.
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

/** Focuses a dialog that opened while the focus was outside the game. */
function focusTopDialog(): void {
  const top = [...standing].at(-1)
  if (!top || document.activeElement !== document.body) return
  const place = top.hasAttribute('tabindex') ? top : top.querySelector('button')
  place?.focus()
}

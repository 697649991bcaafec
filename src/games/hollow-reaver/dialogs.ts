/** Dialogs that only the game may close, with the handler for the player's attempts. */
const protectedDialogs = new Map<HTMLDialogElement, () => void>()
/** Those that should be open; the last one is on top. */
const openDialogs = new Set<HTMLDialogElement>()

export function showGameDialog(dialog: HTMLDialogElement): void {
  if (protectedDialogs.has(dialog)) openDialogs.add(dialog)
  if (!dialog.open) preventFocusChange(() => dialog.showModal())
}

export function closeGameDialog(dialog: HTMLDialogElement): void {
  openDialogs.delete(dialog)
  preventFocusChange(() => dialog.close())
}

/**
 * Dialogs move the focus when they open and close, even out of a field on the site's page in which the player is
 * typing. They don't while nothing in the game can be focused.
 */
function preventFocusChange(act: () => void): void {
  const isFocusOutside = !document.hasFocus()
  const places = document.querySelectorAll<HTMLElement>('html, dialog')
  for (const place of places) place.inert = isFocusOutside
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
  if (protectedDialogs.size === 0) {
    window.addEventListener('keydown', interceptEscape, { capture: true })
    window.addEventListener('focus', focusTopDialog)
  }
  protectedDialogs.set(dialog, answer)
  dialog.addEventListener('cancel', (event) => {
    event.preventDefault()
    answer()
  })
  dialog.addEventListener('close', () => {
    if (dialog.open || !openDialogs.has(dialog)) return
    answer()
    if (openDialogs.has(dialog)) dialog.showModal()
  })
}

function interceptEscape(event: KeyboardEvent): void {
  const top = [...openDialogs].at(-1)
  if (event.key !== 'Escape' || !top) return
  event.preventDefault()
  event.stopPropagation()
  if (!event.repeat) protectedDialogs.get(top)?.()
}

/** Focuses a dialog that opened while the focus was outside the game. */
function focusTopDialog(): void {
  const top = [...openDialogs].at(-1)
  if (!top || document.activeElement !== document.body) return
  const place = top.hasAttribute('tabindex') ? top : top.querySelector('button')
  place?.focus()
}

/**
 * Keeps the text of the header's search when React replaces the server's markup or the document reloads. It is stored in
 * the state of the current history entry.
 */
export function preserveSearchText(field: HTMLInputElement | null): void {
  if (!field) return
  const save = () => history.replaceState({ ...history.state, typedSearch: field.value }, '')
  if (field.value !== '' || document.activeElement === field) save()
  field.addEventListener('focus', save)
  field.addEventListener('input', save)
}

/** Only a visible input takes the text: on phones the header's own is hidden, and the mobile menu has another one. */
export function restoreSearchText(field: HTMLInputElement): void {
  const { typedSearch, ...state } = history.state ?? {}
  if (typedSearch === undefined || field.getClientRects().length === 0) return
  history.replaceState(state, '')
  field.value = typedSearch
  field.focus({ preventScroll: true })
}

/**
 * Keeps what is being typed into the header's search while the page or the document begins anew: in the place of the
 * history that stays the same.
 */
export function preserveSearchText(field: HTMLInputElement | null): void {
  if (!field) return
  const keep = () => history.replaceState({ ...history.state, typedSearch: field.value }, '')
  if (field.value !== '' || document.activeElement === field) keep()
  // One types on, or begins to, until the old page is gone.
  field.addEventListener('focus', keep)
  field.addEventListener('input', keep)
}

/** Puts the kept text into the new page's field. A hidden field leaves it to the visible one. */
export function restoreSearchText(field: HTMLInputElement): void {
  const { typedSearch, ...state } = history.state ?? {}
  if (typedSearch === undefined || field.getClientRects().length === 0) return
  history.replaceState(state, '')
  field.value = typedSearch
  field.focus({ preventScroll: true })
}

/**
 * Keeps what is being typed into the header's search while the page or the document begins anew: in the place of the
 * history that stays the same.
 */
export function keepTypedSearch(field: HTMLInputElement | null): void {
  if (!field || (field.value === '' && document.activeElement !== field)) return
  const keep = () => history.replaceState({ ...history.state, typedSearch: field.value }, '')
  keep()
  // One types on until the old page is gone.
  field.addEventListener('input', keep)
}

/** Goes on with it in the new field. A field that nobody sees leaves it to the next one. */
export function resumeTypedSearch(field: HTMLInputElement): void {
  const { typedSearch, ...state } = history.state ?? {}
  if (typedSearch === undefined || !field.checkVisibility()) return
  history.replaceState(state, '')
  field.value = typedSearch
  field.focus({ preventScroll: true })
}

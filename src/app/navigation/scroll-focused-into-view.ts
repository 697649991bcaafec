/**
 * Brings whatever the keys have led to into sight: a shelf's card or a tab that peeks in at the screen's edge stays
 * there otherwise. Returns what ends it.
 */
export function scrollFocusedIntoView(): () => void {
  const show = ({ target }: FocusEvent) => {
    if (!(target instanceof Element) || !target.matches(':focus-visible')) return
    const { left, right } = target.getBoundingClientRect()
    if (left < 0 || right > innerWidth) target.scrollIntoView({ block: 'nearest' })
  }
  document.addEventListener('focusin', show)
  return () => document.removeEventListener('focusin', show)
}

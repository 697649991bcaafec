/**
 * Browsers don't scroll a focused element that is partly visible, such as the last card of a carousel. Returns a cleanup
 * function.
 */
export function scrollFocusedIntoView(): () => void {
  const scrollIntoView = ({ target }: FocusEvent) => {
    if (!(target instanceof Element) || !target.matches(':focus-visible')) return
    const { left, right } = target.getBoundingClientRect()
    if (left < 0 || right > innerWidth) target.scrollIntoView({ block: 'nearest' })
  }
  document.addEventListener('focusin', scrollIntoView)
  return () => document.removeEventListener('focusin', scrollIntoView)
}

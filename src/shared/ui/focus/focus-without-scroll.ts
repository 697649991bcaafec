const tabbable = 'a[href], button:enabled, input:enabled, textarea:enabled, [tabindex="0"]'

/** The first focusable element inside the given one, otherwise the element itself. */
export function firstFocusable(element: Element): Element {
  return element.matches(tabbable) ? element : (element.querySelector(tabbable) ?? element)
}

/** Also focuses elements that aren't focusable by themselves. */
export function focusWithoutScroll(element: Element): void {
  if (!(element instanceof HTMLElement)) return
  if (element.tabIndex < 0 && !element.hasAttribute('tabindex')) {
    element.tabIndex = -1
    element.addEventListener('blur', () => element.removeAttribute('tabindex'), { once: true })
  }
  element.focus({ preventScroll: true })
}

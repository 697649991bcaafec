const tabbable = 'a[href], button:enabled, input:enabled, textarea:enabled, [tabindex="0"]'

/** The first control in an element; the element itself where there is none. */
export function firstFocusable(element: Element): Element {
  return element.matches(tabbable) ? element : (element.querySelector(tabbable) ?? element)
}

/** Gives the focus without scrolling, also to what keys don't reach otherwise. */
export function focusWithoutScroll(element: Element): void {
  if (!(element instanceof HTMLElement)) return
  if (element.tabIndex < 0 && !element.hasAttribute('tabindex')) {
    element.tabIndex = -1
    element.addEventListener('blur', () => element.removeAttribute('tabindex'), { once: true })
  }
  element.focus({ preventScroll: true })
}

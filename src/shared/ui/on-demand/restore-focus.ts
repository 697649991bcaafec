/** An element's place: where it stands among the children of what holds it. */
interface Place {
  parent: Element
  index: number
}

/**
 * Remembers which element has the focus, and returns a function that gives it back. When that element has gone
 * meanwhile, with its row in a list say, the focus goes to what stands in its place.
 */
export function rememberFocus(): () => void {
  const opener = lastingOpener(document.activeElement)
  const places = placesAbove(opener)
  return () => {
    if (opener instanceof HTMLElement && opener.isConnected) {
      opener.focus({ preventScroll: true })
    } else if (document.activeElement === document.body) {
      // Nothing else has taken the focus meanwhile.
      focusFor(places.find(({ parent }) => parent.isConnected))
    }
  }
}

/** A row of a menu is gone as soon as it is chosen: its menu's button stays. */
export function lastingOpener(opener: Element | null): Element | null {
  const trigger = opener?.closest('.menu-panel')?.getAttribute('aria-labelledby')
  return trigger ? document.getElementById(trigger) : opener
}

/** From the element up to its page. Beyond that, another page may have taken the place. */
function placesAbove(element: Element | null): Place[] {
  const page = element?.closest('main')
  const places: Place[] = []
  let child = element
  while (child?.parentElement && page?.contains(child.parentElement)) {
    const parent = child.parentElement
    places.push({ parent, index: [...parent.children].indexOf(child) })
    child = parent
  }
  return places
}

function focusFor(place: Place | undefined): void {
  if (!place) return
  const { parent, index } = place
  focusHeir(parent.children[index] ?? parent.lastElementChild ?? parent)
}

const tabbable = 'a[href], button:enabled, input:enabled, textarea:enabled, [tabindex="0"]'

/** Gives the focus to what stands in the place of something that has gone, or to the first control in it. */
export function focusHeir(row: Element): void {
  const heir = row.matches(tabbable) ? row : (row.querySelector(tabbable) ?? row)
  if (heir instanceof HTMLElement) focusQuietly(heir)
}

/** Gives the focus without scrolling, also to what keys don't reach otherwise. */
export function focusQuietly(element: HTMLElement): void {
  if (element.tabIndex < 0 && !element.hasAttribute('tabindex')) {
    element.tabIndex = -1
    element.addEventListener('blur', () => element.removeAttribute('tabindex'), { once: true })
  }
  element.focus({ preventScroll: true })
}

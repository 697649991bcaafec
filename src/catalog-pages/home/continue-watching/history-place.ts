/** `index.html` reads this entry too, and sets the attribute before anything is painted. */
const storageKey = 'vantik-continue-watching'
const attribute = 'data-continue-watching'
const root = () => document.documentElement

// The page is drawn before anybody knows who looks at it, and a shelf that came later would push down what the
// viewer already sees. So the device remembers whether there was one the last time, and its place is kept.

export function isHistoryPlaceKept(): boolean {
  return root().getAttribute(attribute) === 'some'
}

/** Keeps the place on a page that begins with a viewer whom this device hasn't met. */
export function expectHistory(): void {
  if (!root().hasAttribute(attribute)) root().setAttribute(attribute, 'some')
}

export function rememberHistory(hasEntries: boolean): void {
  store(hasEntries ? 'some' : 'none')
}

export function forgetHistory(): void {
  store(null)
}

/** For pages without a history: from the next visit on they keep a place for what this device's viewer sees there. */
export function rememberViewer(): void {
  if (!root().hasAttribute(attribute)) keep('none')
}

function store(value: 'some' | 'none' | null): void {
  if (value) root().setAttribute(attribute, value)
  else root().removeAttribute(attribute)
  keep(value)
}

function keep(value: 'some' | 'none' | null): void {
  try {
    if (value) localStorage.setItem(storageKey, value)
    else localStorage.removeItem(storageKey)
  } catch {
    // Without storage the next visit keeps no place; nothing else depends on it.
  }
}

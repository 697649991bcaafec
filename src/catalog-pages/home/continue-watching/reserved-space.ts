/** `index.html` reads this entry too, and sets the attribute before anything is painted. */
const storageKey = 'vantik-continue-watching'
const attribute = 'data-continue-watching'
const root = () => document.documentElement

// Pages are drawn before it is known who looks at them. What only a signed-in viewer sees comes later, and would push
// down what is there already. So the device remembers who looked at it last, and pages keep a place from the start:
// - nothing: a guest, who sees neither;
// - 'none': somebody signed in, who sees their buttons on a title's page;
// - 'some': the same, and the home page shows them what they were watching.

export function isHistorySpaceReserved(): boolean {
  return root().getAttribute(attribute) === 'some'
}

/** Keeps the place on a page that begins with a viewer whom this device hasn't met. */
export function reserveHistorySpace(): void {
  if (!root().hasAttribute(attribute)) root().setAttribute(attribute, 'some')
}

export function rememberHistory(hasEntries: boolean): void {
  store(hasEntries ? 'some' : 'none')
}

export function forgetHistory(): void {
  store(null)
}

/** Somebody signed in looks at a title's page, which doesn't know whether they have been watching anything. */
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

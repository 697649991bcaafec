/** `index.html` also reads this entry, to set the attribute before the first paint. */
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

/** Reserves space for a viewer who is signed in on a device that doesn't know them yet. */
export function reserveHistorySpace(): void {
  if (!root().hasAttribute(attribute)) root().setAttribute(attribute, 'some')
}

export function rememberHistory(hasEntries: boolean): void {
  store(hasEntries ? 'some' : 'none')
}

export function forgetHistory(): void {
  store(null)
}

/** Called on title pages, which don't know whether there is any history. */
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
    // Without storage no space is reserved on the next visit.
  }
}

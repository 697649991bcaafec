/** `index.html` also reads this entry, to set the attribute before the first paint. */
const storageKey = 'vantik-continue-watching'
const attribute = 'data-continue-watching'
const root = () => document.documentElement

// The server renders pages without knowing the viewer. What only signed-in viewers see appears later, and would cause a
// layout shift. So the device remembers its last viewer, and the space is reserved from the start:
// - no attribute: a guest, who sees neither;
// - 'none': a signed-in viewer without history, who sees the list buttons on title pages;
// - 'some': a signed-in viewer with history, which the home page also shows.

export function isHistorySpaceReserved(): boolean {
  return root().getAttribute(attribute) === 'some'
}

/** Reserves space for a viewer who is signed in on a device that doesn't know them yet. */
export function reserveHistorySpace(): void {
  if (!root().hasAttribute(attribute)) root().setAttribute(attribute, 'some')
}

export function rememberHistory(hasEntries: boolean): void {
  update(hasEntries ? 'some' : 'none')
}

export function forgetHistory(): void {
  update(null)
}

/** Called on title pages, which don't know whether there is any history. */
export function rememberViewer(): void {
  if (!root().hasAttribute(attribute)) save('none')
}

function update(value: 'some' | 'none' | null): void {
  if (value) root().setAttribute(attribute, value)
  else root().removeAttribute(attribute)
  save(value)
}

function save(value: 'some' | 'none' | null): void {
  try {
    if (value) localStorage.setItem(storageKey, value)
    else localStorage.removeItem(storageKey)
  } catch {
    // Without storage no space is reserved on the next visit.
  }
}

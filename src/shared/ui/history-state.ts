/** In the session storage it survives page reloads, also those by phones that discard background tabs. */
const storageKey = 'vantik-visits'
const maxEntries = 300

interface StoredState {
  viewerId: string | null
  memory: [string, unknown][]
}

const stored = readStored()
/**
 * State of pages for back navigation, by the key of the history entry and a name: scroll positions, lengths of lists,
 * selected tabs.
 */
const memory = new Map(stored?.memory)
/** The owner of the state; undefined until the session is known. */
let viewerId = stored?.viewerId
const listeners = new Set<() => void>()

function readStored(): StoredState | null {
  try {
    return JSON.parse(sessionStorage.getItem(storageKey) ?? 'null')
  } catch {
    return null
  }
}

/** A hidden page may be discarded without any further event. */
globalThis.document?.addEventListener('visibilitychange', () => {
  if (document.visibilityState === 'visible' || viewerId === undefined) return
  const latest: StoredState = { viewerId, memory: [...memory].slice(-maxEntries) }
  try {
    sessionStorage.setItem(storageKey, JSON.stringify(latest))
  } catch {
    // Without storage, only page reloads lose the state.
  }
})

/** Undefined if nothing was saved, null if it was saved by another viewer. */
export function getHistoryState<Value>(entryKey: string, name: string): Value | null | undefined {
  return memory.get(`${entryKey} ${name}`) as Value | null | undefined
}

export function setHistoryState(entryKey: string, name: string, value: unknown): void {
  const id = `${entryKey} ${name}`
  memory.delete(id)
  memory.set(id, value)
  notify()
}

/** Clears the state of another viewer. A guest who signs in keeps theirs. */
export function setHistoryStateOwner(nextViewerId: string | null): void {
  if (viewerId && viewerId !== nextViewerId) {
    for (const id of memory.keys()) memory.set(id, null)
    notify()
  }
  viewerId = nextViewerId
}

function notify(): void {
  for (const listener of listeners) listener()
}

export function subscribeToHistoryState(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

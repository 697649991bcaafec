/** The session storage outlives the document: a page may be loaded anew, also by a phone that has needed its memory. */
const storageKey = 'vantik-visits'
/** The oldest are forgotten beyond it. */
const mostKept = 300

interface Stored {
  viewerId: string | null
  memory: [string, unknown][]
}

const stored = readStored()
/**
 * What the way back finds again, by the entry of the browser's history and a name: what was read and chosen on a page,
 * how far its shelves were scrolled, how long its lists were.
 */
const memory = new Map(stored?.memory)
/** Who has left it there; undefined until it is known who looks. */
let viewerId = stored?.viewerId
const listeners = new Set<() => void>()

function readStored(): Stored | null {
  try {
    return JSON.parse(sessionStorage.getItem(storageKey) ?? 'null')
  } catch {
    return null
  }
}

/** The page may be gone without a further word each time that it goes out of sight. */
globalThis.document?.addEventListener('visibilitychange', () => {
  if (document.visibilityState === 'visible' || viewerId === undefined) return
  const latest: Stored = { viewerId, memory: [...memory].slice(-mostKept) }
  try {
    sessionStorage.setItem(storageKey, JSON.stringify(latest))
  } catch {
    // Where nothing can be stored, a page that is loaded anew is the browser's to find.
  }
})

/** Undefined for what nobody has left yet, and null for what somebody else has. */
export function getHistoryState<Value>(entry: string, name: string): Value | null | undefined {
  return memory.get(`${entry} ${name}`) as Value | null | undefined
}

export function setHistoryState(entry: string, name: string, value: unknown): void {
  const id = `${entry} ${name}`
  memory.delete(id)
  memory.set(id, value)
  tell()
}

/** Whoever looks now finds nothing of another person. A guest who signs in goes on with their own. */
export function setHistoryStateOwner(nextViewerId: string | null): void {
  if (viewerId && viewerId !== nextViewerId) {
    for (const id of memory.keys()) memory.set(id, null)
    tell()
  }
  viewerId = nextViewerId
}

function tell(): void {
  for (const listener of listeners) listener()
}

/** Calls whenever something has been left, or taken away. Returns what ends it. */
export function subscribeToHistoryState(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

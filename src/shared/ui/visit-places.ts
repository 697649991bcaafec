/** The session storage outlives the document: a page may be loaded anew, also by a phone that has needed its memory. */
const storageKey = 'vantik-places'
/** The oldest are forgotten beyond it. */
const mostPlaces = 300

interface KeptPlaces {
  viewerId: string | null
  places: [string, number][]
}

const kept = readKept()
/** How far pages and shelves were scrolled, and how long lists were: by the entry of the browser's history, and a name. */
const places = new Map(kept?.places)
/** Whose places these are; undefined until it is known who looks. */
let viewerId = kept?.viewerId
/** Who looks at this document, known or not, until somebody else does. */
let visitor = Math.random()

function readKept(): KeptPlaces | null {
  try {
    return JSON.parse(sessionStorage.getItem(storageKey) ?? 'null')
  } catch {
    return null
  }
}

/** The page may be gone without a further word each time that it goes out of sight. */
globalThis.document?.addEventListener('visibilitychange', () => {
  if (document.visibilityState === 'visible' || viewerId === undefined) return
  const latest: KeptPlaces = { viewerId, places: [...places].slice(-mostPlaces) }
  try {
    sessionStorage.setItem(storageKey, JSON.stringify(latest))
  } catch {
    // Where nothing can be stored, a page that is loaded anew begins at its top.
  }
})

export function placeOf(entry: string, name = 'page'): number | undefined {
  return places.get(`${entry} ${name}`)
}

export function keepPlace(entry: string, place: number, name = 'page'): void {
  const id = `${entry} ${name}`
  places.delete(id)
  places.set(id, place)
}

/** Whoever looks now finds none of the places of another person. A guest who signs in goes back to their own. */
export function keepPlacesFor(nextViewerId: string | null): void {
  if (viewerId && viewerId !== nextViewerId) {
    places.clear()
    visitor = Math.random()
  }
  viewerId = nextViewerId
}

export const currentVisitor = () => visitor

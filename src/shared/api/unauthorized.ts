type Listener = () => void

const listeners = new Set<Listener>()

/** Tells the session that the server no longer knows the viewer. */
export function notifyUnauthorized(): void {
  for (const listener of [...listeners]) listener()
}

/** Returns what takes the listener out again. */
export function onUnauthorized(listener: Listener): () => void {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

import { useEffect, useSyncExternalStore } from 'react'

/** After a dialog the focus finds its way back, and the viewer has a look at the page. */
const breatherMs = 500

let count = 0
const listeners = new Set<() => void>()

function change(by: number): void {
  count += by
  for (const listener of listeners) listener()
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

export function useCountedDialog(isOpen: boolean): void {
  useEffect(() => {
    if (!isOpen) return
    change(1)
    return () => void setTimeout(change, breatherMs, -1)
  }, [isOpen])
}

/** Whether the viewer is busy with a dialog. One that nobody asked for waits until they aren't. */
export const hasOpenDialog = () => count > 0

export function useHasOpenDialog(): boolean {
  return useSyncExternalStore(subscribe, hasOpenDialog, () => false)
}

import type { HollowReaverMessage } from '@/shared/contracts/hollow-reaver.contract'
import { guardGameAction } from '../error-handling'

/** The page that contains the game's frame. The game has no storage and no server of its own. */
export function postToHost(message: HollowReaverMessage): void {
  // The host's origin isn't known in here.
  window.parent.postMessage(message, '*')
}

/** Calls the listener for every message from the host; each listener picks its own types. */
export function onHostMessage(receive: (message: Record<string, unknown>) => void): void {
  window.addEventListener(
    'message',
    guardGameAction((event: MessageEvent<unknown>) => {
      const { source, data } = event
      if (source !== window.parent || typeof data !== 'object' || data === null) return
      receive(data as Record<string, unknown>)
    }),
  )
}

import type { RefObject } from 'react'
import {
  type HollowReaverBackMessage,
  type HollowReaverFileMessage,
  type HollowReaverHostMessage,
  type HollowReaverMessage,
  type HollowReaverRankingMessage,
  validateHollowReaverMessage,
} from '@/shared/contracts/hollow-reaver.contract'

/** The game's iframe. It may only run scripts, so its origin is opaque. */
export type GameFrameRef = RefObject<HTMLIFrameElement | null>

export function postToGame(
  frame: GameFrameRef,
  message:
    | HollowReaverHostMessage
    | HollowReaverRankingMessage
    | HollowReaverFileMessage
    | HollowReaverBackMessage,
): void {
  frame.current?.contentWindow?.postMessage(message, '*')
}

/** Listens to messages from the game's frame only, since any window can send some. Returns the unsubscribe function. */
export function onGameMessage(
  frame: GameFrameRef,
  receive: (message: HollowReaverMessage) => void,
  refuse?: () => void,
): () => void {
  const listen = ({ source, origin, data }: MessageEvent<unknown>) => {
    const game = frame.current?.contentWindow
    if (!game || source !== game || origin !== 'null') return
    if (validateHollowReaverMessage(data)) receive(data)
    else refuse?.()
  }
  window.addEventListener('message', listen)
  return () => window.removeEventListener('message', listen)
}

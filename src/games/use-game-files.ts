import { useEffect } from 'react'
import { type GameFrameRef, onGameMessage, postToGame } from './iframe-messages'

const folder = './hollow-reaver/files/'
const urls = import.meta.glob<string>('./hollow-reaver/files/**/*', {
  query: '?url',
  import: 'default',
  eager: true,
})

async function readFile(name: string): Promise<Blob | null> {
  const address = urls[folder + name]
  if (!address) return null
  const respond = await fetch(address)
  return respond.ok ? respond.blob() : null
}

/**
 * Loads the game's pictures and sounds for it. Its frame can't request them, and Chromium wouldn't cache them for it.
 */
export function useGameFiles(frame: GameFrameRef): void {
  useEffect(
    () =>
      onGameMessage(frame, async (message) => {
        if (message.type !== 'file') return
        const { name } = message
        const content = await readFile(name).catch(() => null)
        postToGame(frame, { type: 'file', name, content })
      }),
    [frame],
  )
}

import { useEffect, useEffectEvent } from 'react'
import type { GameCatalogEntry } from '@/games/game-catalog'
import { useTheme } from '@/shared/ui/theme/theme-provider'
import { GameStorage } from './game-storage'
import { type GameFrameRef, onGameMessage, postToGame } from './iframe-messages'

/** Provides the game with its save and the site's theme. */
export function useGameStorageBridge({ id }: GameCatalogEntry, frame: GameFrameRef): void {
  const { theme } = useTheme()
  const sendTheme = useEffectEvent(() => postToGame(frame, { type: 'theme', theme }))

  // Not recreated when the theme changes: the storage waits for the game's request, and a game sends it only once.
  useEffect(() => {
    const storage = new GameStorage(`vantik.games.${id}.v1`, (message) =>
      postToGame(frame, message),
    )
    const stopListening = onGameMessage(
      frame,
      (message) => {
        if (message.type === 'ready') sendTheme()
        storage.receive(message)
      },
      () => {
        const message = 'Игра передала некорректные данные'
        postToGame(frame, { type: 'host-failed', message })
      },
    )
    return () => {
      stopListening()
      storage.close()
    }
  }, [frame, id])

  useEffect(() => postToGame(frame, { type: 'theme', theme }), [frame, theme])
}

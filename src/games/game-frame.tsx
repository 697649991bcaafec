import { useEffect, useRef, useState } from 'react'
import { isNativeShell } from '@/shared/api/native-shell'
import type { GameCatalogEntry } from '@/shared/places/games'
import { sendAnalyticsEvent } from '@/shared/session/analytics'
import { type GameFrameHandle, onGameMessage } from './frame-messages'
import { useGameRankingRelay } from './use-game-ranking-relay'
import { useGameStorageBridge } from './use-game-storage-bridge'

/** The game itself. It may run scripts and fill the screen; everything else goes through this page. */
export function GameFrame({ game }: { game: GameCatalogEntry }) {
  const frame = useRef<HTMLIFrameElement>(null)
  useGameStorageBridge(game, frame)
  useGameRankingRelay(frame)
  useGameStartedAnalytics(frame)

  // The game asks for its save once, as soon as it has loaded: by then this page has to listen.
  const [isHeard, setIsHeard] = useState(false)
  useEffect(() => setIsHeard(true), [])
  return (
    <div className="game-frame">
      <iframe
        ref={frame}
        title={game.title}
        src={isHeard ? `/games/${game.id}/index.html` : undefined}
        // The app's own server lets no frame without an origin read its scripts and pictures.
        sandbox={isNativeShell() ? 'allow-scripts allow-same-origin' : 'allow-scripts'}
        allow="fullscreen *"
        referrerPolicy="no-referrer"
      />
    </div>
  )
}

function useGameStartedAnalytics(frame: GameFrameHandle): void {
  useEffect(
    () =>
      onGameMessage(frame, ({ type }) => {
        if (type === 'game-started') sendAnalyticsEvent()
      }),
    [frame],
  )
}

import { useCallback, useEffect, useRef, useState } from 'react'
import type { GameCatalogEntry } from '@/shared/places/games'
import { sendAnalyticsEvent } from '@/shared/session/analytics'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { type GameFrameHandle, onGameMessage } from './frame-messages'
import { findGameScript, writeGameDocument } from './game-document'
import { useGameFiles } from './use-game-files'
import { useGameRankingRelay } from './use-game-ranking-relay'
import { useGameStorageBridge } from './use-game-storage-bridge'

/** The game itself. It may run scripts and fill the screen; everything else goes through this page. */
export function GameFrame({ game }: { game: GameCatalogEntry }) {
  const frame = useRef<HTMLIFrameElement>(null)
  useGameStorageBridge(game, frame)
  useGameRankingRelay(frame)
  useGameFiles(frame)
  useGameStartedAnalytics(frame)
  const { start, hasRun, isMissing, startAnew, checkScript } = useGameStart(frame)

  // The game asks for its save once, as soon as it has loaded: by then this page listens.
  const [markup, setMarkup] = useState<string>()
  useEffect(() => {
    writeGameDocument().then(setMarkup)
  }, [])
  if (isMissing) {
    return (
      <RetryAlert
        message="Не удалось загрузить игру. Проверь соединение и попробуй снова."
        onRetry={startAnew}
      />
    )
  }
  return (
    <div className="game-frame">
      {markup && (
        <iframe
          key={start}
          ref={frame}
          title={game.title}
          srcDoc={markup}
          sandbox="allow-scripts"
          allow="fullscreen *"
          referrerPolicy="no-referrer"
          // Android's back button pauses a run before it leaves.
          data-started={hasRun || undefined}
          onLoad={checkScript}
        />
      )}
    </div>
  )
}

/** What the game says when it begins may arrive after the word that its frame has loaded. */
const firstWordMs = 1000

/** Each start has a frame of its own. The game asks for another one after a failure, if its script has come at all. */
function useGameStart(frame: GameFrameHandle) {
  const [start, setStart] = useState(0)
  const [hasRun, setHasRun] = useState(false)
  const [isMissing, setMissing] = useState(false)
  /** The start whose game was last heard of. */
  const heard = useRef<number>(undefined)
  const startAnew = useCallback(() => {
    setMissing(false)
    setHasRun(false)
    setStart((count) => count + 1)
  }, [])
  useEffect(
    () =>
      onGameMessage(frame, ({ type }) => {
        heard.current = start
        if (type === 'game-started') setHasRun(true)
        if (type === 'restart') startAnew()
      }),
    [frame, start, startAnew],
  )
  async function checkScript(): Promise<void> {
    await new Promise((resolve) => setTimeout(resolve, firstWordMs))
    if (heard.current === start) return
    // Whether it can't be had or only says nothing, the viewer is offered another try.
    await findGameScript().catch(() => {})
    setMissing(heard.current !== start)
  }
  return { start, hasRun, isMissing, startAnew, checkScript }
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

import { useCallback, useEffect, useRef, useState } from 'react'
import type { GameCatalogEntry } from '@/games/game-catalog'
import { sendAnalyticsEvent } from '@/shared/session/analytics'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { reloadForMissingScript } from '@/shared/ui/on-demand/load-script'
import { isTyping } from '@/shared/ui/overlays/dialog-queue'
import { buildGameDocument, checkGameScript } from './game-document'
import { type GameFrameRef, onGameMessage, postToGame } from './iframe-messages'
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
  const { start, isMissing, startAnew, checkScript } = useGameStart(frame)
  useWayBack(frame)

  // The game asks for its save once, as soon as it has loaded: by then this page listens.
  const [markup, setMarkup] = useState<string>()
  useEffect(() => {
    buildGameDocument().then(setMarkup)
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
          onLoad={checkScript}
        />
      )}
    </div>
  )
}

/** What the game says when it begins may arrive after the word that its frame has loaded. */
const firstWordMs = 1000

/** Each start has a frame of its own. The game asks for another one after a failure, if its script has come at all. */
function useGameStart(frame: GameFrameRef) {
  const [start, setStart] = useState(0)
  const [isMissing, setMissing] = useState(false)
  /** The last start whose game was heard of. */
  const heard = useRef(-1)
  const startAnew = useCallback(() => {
    setMissing(false)
    setStart((count) => count + 1)
  }, [])
  useEffect(
    () =>
      onGameMessage(frame, ({ type }) => {
        heard.current = start
        if (type === 'restart') startAnew()
      }),
    [frame, start, startAnew],
  )
  async function checkScript(): Promise<void> {
    await new Promise((resolve) => setTimeout(resolve, firstWordMs))
    const isSilent = () => frame.current !== null && heard.current < start
    if (!isSilent()) return
    const failure = await checkGameScript().catch((error: unknown) => error)
    // A release has taken the script away from pages that were open before. Who writes beside the game isn't torn from
    // it: they are offered another try, as when the script can't be had or only says nothing.
    if (isSilent() && (isTyping() || !reloadForMissingScript(failure))) setMissing(true)
  }
  return { start, isMissing, startAnew, checkScript }
}

/** The back button is the game's as long as it has something to close or to lose, wherever the player pressed last. */
function useWayBack(frame: GameFrameRef): void {
  useEffect(() => {
    let isFree = true
    const stopListening = onGameMessage(frame, (message) => {
      if (message.type === 'way-back') isFree = message.free
    })
    const pressBack = (event: KeyboardEvent) => {
      // An Escape that no keyboard has sent is Android's back button.
      const isBackButton = event.key === 'Escape' && !event.isTrusted
      if (isFree || !isBackButton || event.defaultPrevented) return
      event.preventDefault()
      postToGame(frame, { type: 'back' })
      // The player may have scrolled away from what asks for an answer: it stands in the middle of the game, which is
      // higher than a phone held sideways.
      const isTooHigh = (frame.current?.offsetHeight ?? 0) > innerHeight
      frame.current?.scrollIntoView({ block: isTooHigh ? 'center' : 'nearest' })
    }
    window.addEventListener('keydown', pressBack)
    return () => {
      stopListening()
      window.removeEventListener('keydown', pressBack)
    }
  }, [frame])
}

function useGameStartedAnalytics(frame: GameFrameRef): void {
  useEffect(
    () =>
      onGameMessage(frame, ({ type }) => {
        if (type === 'game-started') sendAnalyticsEvent()
      }),
    [frame],
  )
}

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

/** The game's iframe. It may run scripts and go full screen; everything else goes through this page. */
export function GameFrame({ game }: { game: GameCatalogEntry }) {
  const frame = useRef<HTMLIFrameElement>(null)
  useGameStorageBridge(game, frame)
  useGameRankingRelay(frame)
  useGameFiles(frame)
  useGameStartedAnalytics(frame)
  const { start, isMissing, restart, checkScript } = useGameStart(frame)
  useBackButton(frame)

  // The game requests its save once, as soon as it has loaded: by then this page must be listening.
  const [markup, setMarkup] = useState<string>()
  useEffect(() => {
    buildGameDocument().then(setMarkup)
  }, [])
  if (isMissing) {
    return (
      <RetryAlert
        message="Не удалось загрузить игру. Проверь соединение и попробуй снова."
        onRetry={restart}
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

/** The game's first message may arrive after the frame's load event. */
const firstMessageTimeoutMs = 1000

/** Every start has its own frame. After a failure the game requests another one, if its script has loaded at all. */
function useGameStart(frame: GameFrameRef) {
  const [start, setStart] = useState(0)
  const [isMissing, setMissing] = useState(false)
  /** The last start from which a message has arrived. */
  const lastRespondingStart = useRef(-1)
  const restart = useCallback(() => {
    setMissing(false)
    setStart((count) => count + 1)
  }, [])
  useEffect(
    () =>
      onGameMessage(frame, ({ type }) => {
        lastRespondingStart.current = start
        if (type === 'restart') restart()
      }),
    [frame, start, restart],
  )
  async function checkScript(): Promise<void> {
    await new Promise((resolve) => setTimeout(resolve, firstMessageTimeoutMs))
    const isSilent = () => frame.current !== null && lastRespondingStart.current < start
    if (!isSilent()) return
    const failure = await checkGameScript().catch((error: unknown) => error)
    // A release has deleted the script that this page refers to, so the page reloads. Users who are typing next to the
    // game aren't interrupted: they get a retry button, as they do when the script fails to load or never sends a
    // message.
    if (isSilent() && (isTyping() || !reloadForMissingScript(failure))) setMissing(true)
  }
  return { start, isMissing, restart, checkScript }
}

/** The back button belongs to the game as long as it has a dialog to close or a run to lose, wherever the focus is. */
function useBackButton(frame: GameFrameRef): void {
  useEffect(() => {
    let isFree = true
    const stopListening = onGameMessage(frame, (message) => {
      if (message.type === 'way-back') isFree = message.free
    })
    const pressBack = (event: KeyboardEvent) => {
      // An Escape that doesn't come from a keyboard is Android's back button.
      const isBackButton = event.key === 'Escape' && !event.isTrusted
      if (isFree || !isBackButton || event.defaultPrevented) return
      event.preventDefault()
      postToGame(frame, { type: 'back' })
      // The player may have scrolled the dialog out of view. It is in the middle of the game, which is taller than a
      // phone in landscape.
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

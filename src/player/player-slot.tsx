import { type ComponentProps, type ReactNode, useEffect, useReducer, useState } from 'react'
import { Button } from '@/shared/ui/button'
import { onDemand, whenIdle } from '@/shared/ui/on-demand/on-demand'
import { SlotBoundary } from '@/shared/ui/slot-boundary'
import type { KodikPlayer } from './episode-player'
import { EpisodePlayerLoading, EpisodePlayerPlace } from './screens/player-place'

/**
 * The script of a player lets the page's own requests go first, and the first page, which the server has drawn, come
 * to rest.
 */
export function playerScript<Module>(importPlayer: () => Promise<Module>) {
  return onDemand(async () => {
    const isFirstPage = !('ready' in document.documentElement.dataset)
    await new Promise<void>((begin) => (isFirstPage ? whenIdle(begin) : setTimeout(begin)))
    return importPlayer()
  })
}

const episodePlayer = playerScript(() => import('./episode-player'))

/** The episode player in a page that the server may have drawn. */
export function EpisodePlayerSlot(props: ComponentProps<typeof KodikPlayer>) {
  return (
    <PlayerSlot code={episodePlayer} place={<EpisodePlayerLoading />}>
      {({ KodikPlayer }) => <KodikPlayer {...props} />}
    </PlayerSlot>
  )
}

interface PlayerSlotProps<Module> {
  code: ReturnType<typeof playerScript<Module>>
  /** Stands there until the player is loaded. */
  place: ReactNode
  children: (player: Module) => ReactNode
}

/**
 * Takes a player that loads after its page, and that takes nothing with it when it fails. It does without
 * `Suspense`, which keeps a place up for a third of a second, however short the wait was.
 */
export function PlayerSlot<Module>({ code, place, children }: PlayerSlotProps<Module>) {
  const [hasFailed, setFailed] = useState(false)
  const [, drawAgain] = useReducer((count: number) => count + 1, 0)
  const player = code.current()
  useEffect(() => {
    if (code.current()) return
    let left = false
    code.load().then(
      () => left || drawAgain(),
      () => left || setFailed(true),
    )
    return () => {
      left = true
    }
  }, [code])

  if (hasFailed) return <PlayerProblem />
  if (!player) return place
  return <SlotBoundary problem={<PlayerProblem />}>{children(player)}</SlotBoundary>
}

function PlayerProblem() {
  return (
    <EpisodePlayerPlace>
      <div className="player-note">
        <p role="alert">Плеер не загрузился. Проверьте соединение и обновите страницу.</p>
        <Button onClick={() => location.reload()}>Обновить страницу</Button>
      </div>
    </EpisodePlayerPlace>
  )
}

import type { ComponentProps, ReactNode } from 'react'
import { Button } from '@/shared/ui/button'
import { type OnDemand, onDemand, Part, whenIdle } from '@/shared/ui/on-demand/on-demand'
import { SlotBoundary } from '@/shared/ui/slot-boundary'
import { EpisodePlayerLoading, EpisodePlayerStandIn } from './screens/player-stand-in'

/**
 * The script of a player lets the page's own requests go first, and the first page, which the server has drawn, come
 * to rest.
 */
export function playerScript<Module>(importPlayer: () => Promise<Module>): OnDemand<Module> {
  return onDemand(async () => {
    const isFirstPage = !('ready' in document.documentElement.dataset)
    await new Promise<void>((begin) => (isFirstPage ? whenIdle(begin) : setTimeout(begin)))
    return importPlayer()
  })
}

const player = playerScript(() => import('./episode-player'))

type KodikPlayerProps = ComponentProps<typeof import('./episode-player').KodikPlayer>

/** The episode player in a page that the server may have drawn. */
export function EpisodePlayerSlot(props: KodikPlayerProps) {
  return (
    <PlayerSlot code={player} place={<EpisodePlayerLoading />}>
      {({ KodikPlayer }) => <KodikPlayer {...props} />}
    </PlayerSlot>
  )
}

interface PlayerSlotProps<Module> {
  code: OnDemand<Module>
  /** Stands there until the player is loaded. */
  place: ReactNode
  children: (module: Module) => ReactNode
}

/** Takes a player that loads after its page, and that takes nothing with it when it fails. */
export function PlayerSlot<Module>(props: PlayerSlotProps<Module>) {
  return (
    <SlotBoundary problem={(tryAgain) => <PlayerProblem tryAgain={tryAgain} />}>
      <Part {...props} />
    </SlotBoundary>
  )
}

function PlayerProblem({ tryAgain }: { tryAgain: () => void }) {
  return (
    <EpisodePlayerStandIn>
      <div className="player-note">
        <p role="alert">Плеер не загрузился. Проверьте соединение и обновите страницу.</p>
        <Button onClick={tryAgain}>Обновить страницу</Button>
      </div>
    </EpisodePlayerStandIn>
  )
}

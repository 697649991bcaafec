/*
 * Puts the player's code behind a delayed import and shows a placeholder until it arrives.
 * `lazyPlayer` decides when the import starts, `LazyPlayer` renders the loaded module through a
 * render function, and an error boundary around it confines failures to the player's place on the
 * page.
 */
import type { ComponentProps, ReactNode } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { LazyPart, type OnDemand, onDemand, whenIdle } from '@/shared/ui/on-demand/on-demand'
import { EpisodePlayerLoading, EpisodePlayerPlaceholder } from './episode-player/player-placeholder'

/**
 * Delays the player's script until the page's own requests have started and, after server rendering, the page has
 * hydrated.
 */
export function lazyPlayer<Module>(importPlayer: () => Promise<Module>): OnDemand<Module> {
  return onDemand(async () => {
    // The root element's `data-ready` attribute marks a hydrated page; without it, the import
    // waits for idle time.
    const isHydrating = !('ready' in document.documentElement.dataset)
    // A timeout without a delay still yields to the current task, so requests started there go
    // first.
    await new Promise<void>((start) => (isHydrating ? whenIdle(start) : setTimeout(start)))
    return importPlayer()
  })
}

/**
 * Created once at module level, so all uses of the component share one loader.
 */
const player = lazyPlayer(() => import('./episode-player/episode-player'))

type KodikPlayerProps = ComponentProps<typeof import('./episode-player/episode-player').KodikPlayer>

export function LazyEpisodePlayer(props: KodikPlayerProps) {
  return (
    <LazyPlayer code={player} fallback={<EpisodePlayerLoading />}>
      {({ KodikPlayer }) => <KodikPlayer {...props} />}
    </LazyPlayer>
  )
}

interface LazyPlayerProps<Module> {
  code: OnDemand<Module>
  fallback: ReactNode
  children: (module: Module) => ReactNode
}

/** Loads a player after its page. If the player crashes, the page stays. */
export function LazyPlayer<Module>(props: LazyPlayerProps<Module>) {
  // The boundary encloses the loaded content too, so a crash while rendering the player also ends
  // in `PlayerProblem`.
  return (
    <ErrorBoundary fallback={(tryAgain) => <PlayerProblem tryAgain={tryAgain} />}>
      <LazyPart {...props} />
    </ErrorBoundary>
  )
}

function PlayerProblem({ tryAgain }: { tryAgain: () => void }) {
  return (
    <EpisodePlayerPlaceholder>
      <div className="player-note">
        <p role="alert">Плеер не загрузился. Проверьте соединение и обновите страницу.</p>
        <Button onClick={tryAgain}>Обновить страницу</Button>
      </div>
    </EpisodePlayerPlaceholder>
  )
}

import { type ComponentProps, lazy, type ReactNode, Suspense, useEffect, useState } from 'react'
import { Button } from '@/shared/ui/button'
import { whenIdle } from '@/shared/ui/on-demand/on-demand'
import { SlotBoundary } from '@/shared/ui/slot-boundary'
import { EpisodePlayerLoading, EpisodePlayerPlace } from './screens/player-place'

/** The player loads once the page has come to rest. */
const KodikPlayer = lazy(async () => {
  await new Promise<void>(whenIdle)
  const { KodikPlayer } = await import('./episode-player')
  return { default: KodikPlayer }
})

/** The episode player in a page that the server may have drawn. */
export function EpisodePlayerSlot(props: ComponentProps<typeof KodikPlayer>) {
  return (
    <PlayerSlot place={<EpisodePlayerLoading />}>
      <KodikPlayer {...props} />
    </PlayerSlot>
  )
}

interface PlayerSlotProps {
  /** Stands there until the player is loaded. */
  place: ReactNode
  children: ReactNode
}

/** Takes a player that loads after its page, and that takes nothing with it when it fails. */
export function PlayerSlot({ place, children }: PlayerSlotProps) {
  const [isMounted, setMounted] = useState(false)
  useEffect(() => setMounted(true), [])
  if (!isMounted) return place
  return (
    <SlotBoundary problem={<PlayerProblem />}>
      <Suspense fallback={place}>{children}</Suspense>
    </SlotBoundary>
  )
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

import { useEffect, useRef, useState } from 'react'
import type { MediaBinding } from '../terms/player-media'
import type { CastAdapter } from './cast-adapter'
import { CastController, type CastPhase } from './cast-controller'

/** Lets a player's video be watched on a television. In a watch room the room steers it. */
export function useCastSession(
  adapter: CastAdapter | null,
  video: HTMLVideoElement | null,
  binding: MediaBinding | null,
  watchParty: boolean,
) {
  const [phase, setPhase] = useState<CastPhase>('idle')
  const controller = useRef<CastController>(null)

  useEffect(() => {
    if (!adapter || !video) return
    const current = new CastController(adapter, video, setPhase)
    controller.current = current
    return () => {
      controller.current = null
      current.leave()
      setPhase('idle')
    }
  }, [adapter, video])

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new controller has yet to hear of the binding
  useEffect(() => {
    controller.current?.follow(binding, watchParty)
  }, [adapter, video, binding, watchParty])

  return {
    supported: adapter !== null,
    pending: phase === 'connecting',
    connected: phase === 'connected',
    disconnecting: phase === 'disconnecting',
    start: () => void controller.current?.start(),
    disconnect: () => void controller.current?.disconnect(),
  }
}

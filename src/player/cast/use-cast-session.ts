import { useEffect, useRef, useState } from 'react'
import type { MediaBinding } from '../common/player-media'
import type { CastAdapter } from './cast-adapter'
import { CastOperation, type CastPhase } from './cast-operation'

/** Casts the player's video. In a watch room, the room controls playback. */
export function useCastSession(
  adapter: CastAdapter | null,
  video: HTMLVideoElement | null,
  binding: MediaBinding | null,
  watchParty: boolean,
) {
  const [phase, setPhase] = useState<CastPhase>('idle')
  const operation = useRef<CastOperation>(null)

  // biome-ignore lint/correctness/useExhaustiveDependencies: another device or video ends the operation
  useEffect(() => () => operation.current?.dispose(), [adapter, video])

  // biome-ignore lint/correctness/useExhaustiveDependencies: the cast device loads each new binding
  useEffect(() => operation.current?.reload(watchParty), [binding, watchParty])

  function onPhase(next: CastPhase): void {
    if (next === 'idle') operation.current = null
    setPhase(next)
  }

  return {
    supported: adapter !== null,
    pending: phase === 'connecting',
    connected: phase === 'connected',
    disconnecting: phase === 'disconnecting',
    start(): void {
      if (!adapter || !video || !binding || operation.current) return
      operation.current = new CastOperation({ adapter, video, watchParty, onPhase })
      void operation.current.start()
    },
    disconnect: () => void operation.current?.disconnect(),
  }
}

import type { CastLoadRequest } from '@/player/cast/cast-adapter'
import type { CastSnapshot } from '@/player/shared/player-media'

type Named = { operationId: string; resourceId?: string }

/** The app's own plugin for televisions. The test chooses one in the viewer's place. */
export class CastDevice {
  /** What the television was given to play. */
  loaded: CastLoadRequest | undefined
  private choose: (() => void) | undefined
  private giveUp: ((reason: Error) => void) | undefined

  /** It has lost its power or its network: nothing that is asked of it is answered. */
  isGone = false

  pick(): void {
    this.choose?.()
  }

  /** The state of the television, for the player to hear. */
  report(change: Partial<CastSnapshot>): CastSnapshot {
    const { operationId = '', resourceId = null, position = 0 } = this.loaded ?? {}
    return {
      operationId,
      resourceId,
      position,
      connected: true,
      ready: true,
      duration: 100,
      paused: false,
      ended: false,
      buffering: false,
      played: true,
      commandRevision: 1,
      playbackRate: 1,
      volume: 1,
      muted: false,
      ...change,
    }
  }

  readonly plugin = {
    connect: () =>
      new Promise<void>((resolve, reject) => {
        this.choose = resolve
        this.giveUp = reject
      }),
    load: async (request: CastLoadRequest) => {
      this.loaded = request
    },
    apply: async (_request: Named) => {},
    audio: async (_request: Named) => {},
    volume: async (_request: Named) => {},
    suspend: async (_request: Named) => {},
    disconnect: async (_request: Named) => {
      if (this.isGone) await new Promise(() => {})
      this.giveUp?.(new Error('cancelled'))
    },
  }
}

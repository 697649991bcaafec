import type { CastLoadRequest } from '@/player/cast/cast-adapter'
import type { CastSnapshot } from '@/player/common/player-media'

type Named = { operationId: string; resourceId?: string }

/** The app's own Cast plugin. The test chooses a device instead of the user. */
export class CastDevice {
  /** The media that the receiver was asked to load. */
  loaded: CastLoadRequest | undefined
  private choose: (() => void) | undefined
  private giveUp: ((reason: Error) => void) | undefined

  /** The device has lost its power or network and no longer responds. */
  isGone = false

  pick(): void {
    this.choose?.()
  }

  /** Reports the receiver's state to the player. */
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

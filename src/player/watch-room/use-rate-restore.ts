import { useEffect, useEffectEvent, useRef } from 'react'
import type { PlayerPlaybackRate } from '@/shared/contracts/player-catalog.contract'
import { gestureConfig } from '../controls/interaction/gesture-config'
import { roomPosition, sendPlayback } from './room-commands'
import type { WatchPartyConfig } from './watch-party'

/**
 * A held picture has the whole room play at double speed. The room also gets its own speed back when the
 * connection broke meanwhile, or another episode was chosen. Returns what has to be called when a hold is over.
 */
export function useRateRestore(party: WatchPartyConfig | undefined) {
  const rateToRestore = useRef<PlayerPlaybackRate>(null)
  const room = party?.pendingRemoteState ?? null

  function restoreRate(): void {
    // A command that is still on its way may restore the speed.
    if (!party || !room || rateToRestore.current === null || party.getRequestedPosition() !== null)
      return
    if (room.playback_rate !== gestureConfig.fastForwardRate) rateToRestore.current = null
    else sendPlayback(party, { position: roomPosition(room), rate: rateToRestore.current })
  }
  const restoreOnRoomState = useEffectEvent(restoreRate)
  // biome-ignore lint/correctness/useExhaustiveDependencies: every state of the room is news
  useEffect(() => restoreOnRoomState(), [room])

  return (rate: PlayerPlaybackRate): void => {
    if (rate === gestureConfig.fastForwardRate) return
    rateToRestore.current = rate
    restoreRate()
  }
}

import { useEffect, useEffectEvent, useRef } from 'react'
import type { PlayerPlaybackRate } from '@/shared/contracts/player-catalog.contract'
import { gestureConfig } from '../controls/interaction/gesture-config'
import { roomPosition, sendPlayback } from './room-commands'
import type { WatchPartyConfig } from './watch-party'

/**
 * Fast-forwarding applies to the whole room. Restores the room's playback rate afterwards, even if the connection was
 * lost or another episode selected meanwhile. Returns the function to call when the hold ends.
 */
export function useRateRestore(party: WatchPartyConfig | undefined) {
  const rateToRestore = useRef<PlayerPlaybackRate>(null)
  const room = party?.pendingRemoteState ?? null

  function restoreRate(): void {
    // A pending command may restore the playback rate.
    if (!party || !room || rateToRestore.current === null || party.getRequestedPosition() !== null)
      return
    if (room.playback_rate !== gestureConfig.fastForwardRate) rateToRestore.current = null
    else sendPlayback(party, { position: roomPosition(room), rate: rateToRestore.current })
  }
  const restoreOnRoomState = useEffectEvent(restoreRate)
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for every new room state
  useEffect(() => restoreOnRoomState(), [room])

  return (rate: PlayerPlaybackRate): void => {
    if (rate === gestureConfig.fastForwardRate) return
    rateToRestore.current = rate
    restoreRate()
  }
}

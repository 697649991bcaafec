/*
 * Validates raw socket messages and maps server events to reducer actions, with a toast or a timer
 * where the viewer should notice something. parseMatchEvent filters the messages first, then the
 * returned onMessage dispatches by event type, while onOpen and onConnectionError report on the
 * connection. Events that carry a whole session are checked against sessionId and userId before
 * they are dispatched. The one thing kept between events is the timer that ends the match flash.
 */
import { type Dispatch, useEffect, useRef } from 'react'
import type { RealtimeConnectionError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import { toastError } from '@/shared/api/errors/toast-error'
import {
  type MatchServerEvent,
  type MatchSession,
  validateMatchServerEvent,
} from '@/shared/contracts/match.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { toast } from '@/shared/ui/toasts/toast'
import { isMatchMember } from '../match-api'
import type { MatchSessionAction } from './match-session-state'

const matchFlashMs = 3000

export function parseMatchEvent(value: unknown): MatchServerEvent | null {
  const event = requireValid(
    value,
    validateMatchServerEvent,
    'Некорректное событие совместного подбора',
  )
  // handle has no case for 'pong', so a valid pong becomes null here instead of an event.
  return event.type === 'pong' ? null : event
}

interface EventHandlerOptions {
  sessionId: string
  userId: string
  dispatch: Dispatch<MatchSessionAction>
}

/** Turns the socket's events into actions of the session's reducer. */
export function useMatchEventHandler({ sessionId, userId, dispatch }: EventHandlerOptions) {
  const flashTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // Reads the ref at unmount, so it stops the latest timer and not the one that existed at mount.
  useEffect(() => () => clearTimeout(flashTimer.current), [])

  function requireOwnSession(session: MatchSession): MatchSession {
    // Throws before the caller dispatches, so a session with another id or without this user
    // doesn't get into the state.
    if (session.id !== sessionId || !isMatchMember(session, userId)) {
      throw new TypeError('Match event does not belong to its session and account')
    }
    return session
  }

  function handle(event: MatchServerEvent): void {
    switch (event.type) {
      case 'partner_joined': {
        const session = requireOwnSession(event.session)
        if (session.partner_id === null) throw new TypeError('Match join event requires a partner')
        dispatch({ type: 'session_joined', session })
        toast.success('Партнёр подключился!')
        return
      }
      case 'connected_count':
      case 'user_connected':
      case 'user_disconnected':
        // The count is taken from the event as it is, so a missed join or leave is corrected by
        // the next event.
        dispatch({ type: 'connected_count_updated', connectedCount: event.connected_count })
        return
      case 'need_resync':
        dispatch({ type: 'resync_requested', round: event.round })
        return
      case 'sync_queue':
        dispatch({ type: 'queue_synced', round: event.round, items: event.queue })
        return
      case 'snapshot':
        requireOwnSession(event.session)
        dispatch({ type: 'snapshot', snapshot: event })
        return
      case 'vote_registered':
        // A vote with another member's user_id ends here without an action.
        if (event.user_id !== userId) return
        dispatch({ type: 'vote_registered', animeId: event.anilist_id })
        return
      case 'match':
        dispatch({ type: 'match_received', match: event })
        // A second match restarts the flash: with matches at 0 ms and 2000 ms it is cleared at
        // 5000 ms, not at 3000 ms.
        clearTimeout(flashTimer.current)
        flashTimer.current = setTimeout(
          () => dispatch({ type: 'match_flash_cleared' }),
          matchFlashMs,
        )
        return
      case 'session_finished':
        dispatch({ type: 'session_finished' })
    }
  }

  return {
    onMessage: handle,
    onOpen: () => dispatch({ type: 'transport_open' }),
    onConnectionError(error: RealtimeConnectionError) {
      toastError(error)
      dispatch({ type: 'session_failed', message: describeError(error) })
    },
  }
}

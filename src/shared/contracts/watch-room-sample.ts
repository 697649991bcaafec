/*
 * Builds valid watch room data for tests, where a test names only the fields that it cares about.
 */
import { watchRoomLimits } from './tables/watch-rooms'
import type {
  WatchParticipantPayload,
  WatchPlaybackStatePayload,
  WatchRoomPayload,
} from './watch-rooms.contract'

/**
 * Its id is also the creator_id in sampleRoom, so the sole participant is the room's creator.
 */
export const sampleParticipant: WatchParticipantPayload = {
  id: 'mika',
  username: 'mika',
  name: null,
  avatar: null,
  is_admin: false,
}

/** A valid playback state for tests, paused at the start without an episode. */
export function sampleRoomState(
  change: Partial<WatchPlaybackStatePayload> = {},
): WatchPlaybackStatePayload {
  // The spread comes last so that the given fields win over the defaults.
  return {
    is_playing: false,
    playback_intent_playing: false,
    current_time_seconds: 0,
    provider: 'kodik',
    selection: null,
    version: 0,
    timeline_revision: 0,
    buffering_user_ids: [],
    playback_rate: 1,
    ...change,
  }
}

/** A valid room for tests, with one participant. */
export function sampleRoom(change: Partial<WatchRoomPayload> = {}): WatchRoomPayload {
  // The merge is shallow: a given state replaces the whole default, so build it with
  // sampleRoomState. Both limits come from watchRoomLimits because the schema accepts only those
  // exact values.
  return {
    id: 'r',
    anime_id: 5,
    anime_title: null,
    anime_image: null,
    anime_rating: null,
    creator_id: 'mika',
    invite_token: null,
    participants: [sampleParticipant],
    max_participants: watchRoomLimits.viewers,
    chat_history_limit: watchRoomLimits.chatMessages,
    visibility: 'public',
    state: sampleRoomState(),
    ...change,
  }
}

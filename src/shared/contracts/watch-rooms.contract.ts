import { type Static, Type } from 'typebox'
import { check } from './check'
import { apiErrorCode } from './errors.contract'
import { PlayerPlaybackRate, PlayerProvider, PlayerSelection } from './player-catalog.contract'
import { count, dateTime, nullable, oneOf, positiveInteger, record, uuid } from './schemas'
import { messagingLimits } from './tables/messaging'
import { watchRoomLimits } from './tables/watch-rooms'

const { viewers: maxViewers, chatMessages: maxMessages } = watchRoomLimits
const text = nullable(Type.String())
const someText = Type.String({ minLength: 1 })
const seconds = Type.Number({ minimum: 0 })

export const WatchVisibility = oneOf(['public', 'private'])
export type WatchVisibility = Static<typeof WatchVisibility>

export const WatchParticipantPayload = record({
  id: someText,
  username: text,
  name: text,
  avatar: text,
  is_admin: Type.Boolean(),
})
export type WatchParticipantPayload = Static<typeof WatchParticipantPayload>

/** What all players of a room follow. */
export const WatchPlaybackStatePayload = record({
  is_playing: Type.Boolean(),
  /** What the participants asked for. The room stands still all the same while somebody's player waits. */
  playback_intent_playing: Type.Boolean(),
  /** As of the state's arrival; a playing room goes on from there. */
  current_time_seconds: seconds,
  provider: PlayerProvider,
  /** Null until somebody has chosen an episode. */
  selection: nullable(PlayerSelection),
  version: count,
  /** Changes when the room jumps: only then does a player leave the place it has reached by itself. */
  timeline_revision: count,
  buffering_user_ids: Type.Array(someText, { maxItems: maxViewers }),
  playback_rate: PlayerPlaybackRate,
})
export type WatchPlaybackStatePayload = Static<typeof WatchPlaybackStatePayload>

export const WatchRoomPayload = record({
  id: someText,
  anime_id: positiveInteger,
  anime_title: text,
  anime_image: text,
  anime_rating: nullable(Type.Number()),
  creator_id: someText,
  invite_token: nullable(someText),
  participants: Type.Array(WatchParticipantPayload, { minItems: 1, maxItems: maxViewers }),
  max_participants: Type.Literal(maxViewers),
  chat_history_limit: Type.Literal(maxMessages),
  visibility: WatchVisibility,
  state: WatchPlaybackStatePayload,
})
export type WatchRoomPayload = Static<typeof WatchRoomPayload>

export const WatchRoomListResponse = record({ items: Type.Array(WatchRoomPayload) })
export type WatchRoomListResponse = Static<typeof WatchRoomListResponse>

const messageBody = Type.String({ minLength: 1, maxLength: messagingLimits.watchChatMaxLength })

/** An item of the history, and the very same thing as an event of the channel. */
export const WatchChatMessagePayload = record({
  /** Chosen by its sender. */
  message_id: someText,
  sender_id: someText,
  sender: WatchParticipantPayload,
  body: messageBody,
  timestamp: dateTime,
  type: Type.Literal('chat_message'),
})
export type WatchChatMessagePayload = Static<typeof WatchChatMessagePayload>

export const WatchChatHistoryResponse = record({
  messages: Type.Array(WatchChatMessagePayload, { maxItems: maxMessages }),
})
export type WatchChatHistoryResponse = Static<typeof WatchChatHistoryResponse>

export const WatchInitialPlaybackState = record({
  provider: PlayerProvider,
  source_token: nullable(someText),
  current_time_seconds: seconds,
  is_playing: Type.Boolean(),
  playback_rate: PlayerPlaybackRate,
})
export type WatchInitialPlaybackState = Static<typeof WatchInitialPlaybackState>

export const WatchRoomCreateRequest = record({
  anime_id: positiveInteger,
  playback_state: WatchInitialPlaybackState,
  visibility: WatchVisibility,
})
export type WatchRoomCreateRequest = Static<typeof WatchRoomCreateRequest>

export const WatchRoomJoinRequest = record({ invite_token: nullable(someText) })
export type WatchRoomJoinRequest = Static<typeof WatchRoomJoinRequest>

const SelectSourceAction = record({
  ...WatchInitialPlaybackState.properties,
  type: Type.Literal('select_source'),
})
const PlaybackAction = record({
  type: Type.Literal('playback'),
  selection: PlayerSelection,
  current_time_seconds: seconds,
  is_playing: Type.Boolean(),
  playback_rate: PlayerPlaybackRate,
})
const BufferingAction = record({
  type: Type.Literal('buffering'),
  selection: PlayerSelection,
  is_buffering: Type.Boolean(),
})

/** What a player asks of its room, before it has become a command. */
export type WatchPlaybackAction =
  Static<typeof SelectSourceAction> | Static<typeof PlaybackAction> | Static<typeof BufferingAction>

/** Makes an action a command: named, and meant for the state that its sender has seen. */
const order = { command_id: uuid, expected_version: count }

export const WatchCommand = Type.Union([
  record({ ...SelectSourceAction.properties, ...order }),
  record({ ...PlaybackAction.properties, ...order }),
  record({ ...BufferingAction.properties, ...order }),
  record({ type: Type.Literal('chat_message'), message_id: uuid, body: messageBody }),
  record({ type: Type.Literal('ping') }),
])
export type WatchCommand = Static<typeof WatchCommand>

const connected = { connected_count: Type.Integer({ minimum: 0, maximum: maxViewers }) }

const CommandResultEvent = record({
  command_id: someText,
  /** "conflict": the room had changed before the command came. */
  status: oneOf(['applied', 'conflict']),
  room: WatchRoomPayload,
  type: Type.Literal('command_result'),
})
export type WatchCommandResult = Static<typeof CommandResultEvent>

export const WatchServerEvent = Type.Union([
  WatchChatMessagePayload,
  record({ ...connected, type: Type.Literal('connected_count') }),
  record({
    user_id: someText,
    user: WatchParticipantPayload,
    ...connected,
    type: Type.Literal('user_left'),
  }),
  record({ user: WatchParticipantPayload, ...connected, type: Type.Literal('user_joined') }),
  record({ type: Type.Literal('room_finished') }),
  record({ room: WatchRoomPayload, type: Type.Literal('room_state') }),
  CommandResultEvent,
  record({ type: Type.Literal('pong') }),
  record({
    code: apiErrorCode,
    message: Type.String(),
    /** The chat message that was refused. */
    message_id: nullable(someText),
    retry_after_seconds: nullable(count),
    /** The playback command that failed. */
    command_id: nullable(someText),
    type: Type.Literal('error'),
  }),
])
export type WatchServerEvent = Static<typeof WatchServerEvent>

export const isWatchRoom = check(WatchRoomPayload)
export const isWatchRoomList = check(WatchRoomListResponse)
export const isWatchChatHistory = check(WatchChatHistoryResponse)
export const isWatchRoomCreateRequest = check(WatchRoomCreateRequest)
export const isWatchRoomJoinRequest = check(WatchRoomJoinRequest)
export const validateWatchCommand = check(WatchCommand)
export const validateWatchServerEvent = check(WatchServerEvent)

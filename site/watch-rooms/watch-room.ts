import { randomUUID } from 'node:crypto'
import { watchRoomLimits } from '@/shared/contracts/tables/watch-rooms'
import type {
  WatchChatMessagePayload,
  WatchCommand,
  WatchParticipantPayload,
  WatchRoomCreateRequest,
  WatchRoomPayload,
  WatchServerEvent,
} from '@/shared/contracts/watch-rooms.contract'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { accounts, randomToken } from '../people/accounts'
import { mentionedAccounts } from '../social/bot-replies'
import { addNotification } from '../social/notifications'
import type { World } from '../state-and-clock'
import { RoomPlayback } from './room-playback'

/** A connected client of a room. */
export interface RoomConnection {
  userId: string
  receive: (event: WatchServerEvent) => void
  /** Closes the connection of a user who is no longer a member. */
  dismiss?: () => void
  /** A bot, not a real user. */
  isPlayed?: boolean
}

type RoomCommand = Exclude<WatchCommand, { type: 'ping' }>

const { viewers: places, chatMessages: keptMessages } = watchRoomLimits
/** How long a disconnected user stays a member, in milliseconds. */
const patience = 60_000

export class WatchRoom {
  readonly id: string
  readonly creatorId: string
  readonly animeId: number
  readonly playback: RoomPlayback
  readonly visibility: WatchRoomCreateRequest['visibility']
  readonly chat: WatchChatMessagePayload[] = []
  isFinished = false
  private readonly invitation: string | null
  /** Members, connected or not. */
  private readonly members = new Set<string>()
  /** Users who may rejoin without an invitation. */
  private readonly known = new Set<string>()
  private readonly ends = new Set<RoomConnection>()
  private readonly world: World

  constructor(
    world: World,
    creatorId: string,
    request: WatchRoomCreateRequest,
    id: string = randomUUID(),
  ) {
    this.world = world
    this.id = id
    this.creatorId = creatorId
    this.animeId = request.anime_id
    this.visibility = request.visibility
    this.invitation = request.visibility === 'private' ? randomToken() : null
    this.playback = new RoomPlayback(world, request.playback_state)
    this.take(creatorId)
  }

  get payload(): WatchRoomPayload {
    const anime = catalog(this.world).summary(this.animeId)
    return {
      id: this.id,
      anime_id: this.animeId,
      anime_title: anime?.title ?? null,
      anime_image: anime?.image ?? null,
      anime_rating: anime?.rating ?? null,
      creator_id: this.creatorId,
      invite_token: this.invitation,
      participants: [...this.members].map((id) => this.participant(id)),
      max_participants: places,
      chat_history_limit: keptMessages,
      visibility: this.visibility,
      state: this.playback.state,
    }
  }

  get connected(): Set<string> {
    return new Set([...this.ends].map(({ userId }) => userId))
  }

  get hasRealUsers(): boolean {
    return [...this.ends].some(({ isPlayed }) => !isPlayed)
  }

  join(userId: string, invitation: string | null): void {
    if (this.isFinished) throw new ApiError(404, 'NOT_FOUND')
    if (!this.isOpenTo(userId) && invitation !== this.invitation)
      throw new ApiError(403, 'FORBIDDEN')
    if (this.members.has(userId)) return
    this.take(userId)
    this.tellState()
  }

  /** Former members need no invitation, and are let in even to be told that the room is closed. */
  rejoin(userId: string): void {
    if (!this.isFinished || !this.known.has(userId)) this.join(userId, null)
  }

  connect(end: RoomConnection): void {
    const { userId } = end
    if (this.isFinished) {
      end.receive({ type: 'room_finished' })
      return
    }
    const isBack = this.connected.has(userId)
    this.ends.add(end)
    end.receive({ type: 'room_state', room: this.payload })
    const connected_count = this.connected.size
    if (isBack) end.receive({ type: 'connected_count', connected_count })
    else this.tell({ type: 'user_joined', user: this.participant(userId), connected_count })
  }

  disconnect(end: RoomConnection): void {
    const { userId } = end
    if (!this.ends.delete(end) || this.connected.has(userId)) return
    this.tellLeft(userId)
    setTimeout(() => this.giveUp(userId), patience).unref()
  }

  /** Leaves in all tabs. */
  leave(userId: string): void {
    for (const end of this.ends) {
      if (end.userId !== userId) continue
      this.ends.delete(end)
      end.dismiss?.()
    }
    this.known.delete(userId)
    if (this.members.delete(userId) && this.members.size > 0) this.tellLeft(userId)
    if (this.members.size === 0) this.finish()
  }

  finish(): void {
    this.isFinished = true
    this.tell({ type: 'room_finished' })
    this.ends.clear()
  }

  handleCommand(end: RoomConnection, command: RoomCommand): void {
    // The user may have left in another tab.
    if (!this.members.has(end.userId)) return
    if (command.type === 'chat_message') {
      this.say(end, command.message_id, command.body)
      return
    }
    const { command_id } = command
    const { version } = this.playback.state
    const status = this.playback.handleCommand(end.userId, command)
    const room = this.payload
    end.receive({ type: 'command_result', command_id, status, room })
    if (room.state.version !== version) this.tellState(end)
  }

  private say(end: RoomConnection, message_id: string, body: string): void {
    // Idempotent: a message sent again is confirmed, not repeated.
    const known = this.chat.find((message) => message.message_id === message_id)
    if (known) {
      end.receive(known)
      return
    }
    const message: WatchChatMessagePayload = {
      type: 'chat_message',
      message_id,
      sender_id: end.userId,
      body,
      sender: this.participant(end.userId),
      timestamp: this.world.date().toISOString(),
    }
    this.chat.push(message)
    this.chat.splice(0, this.chat.length - keptMessages)
    this.tell(message)
    for (const { profile } of mentionedAccounts(this.world, body, end.userId)) {
      if (this.connected.has(profile.id) || !this.isOpenTo(profile.id)) continue
      const place = { message_id, room_id: this.id, anime_id: this.animeId }
      addNotification(this.world, profile.id, end.userId, { type: 'watch_mention', ...place })
    }
  }

  private isOpenTo(userId: string): boolean {
    return this.visibility === 'public' || this.known.has(userId)
  }

  private take(userId: string): void {
    if (this.members.size === places) throw new ApiError(409, 'WATCH_ROOM_FULL')
    this.members.add(userId)
    this.known.add(userId)
  }

  private giveUp(userId: string): void {
    if (this.isFinished || this.connected.has(userId) || !this.members.delete(userId)) return
    if (this.members.size === 0) this.finish()
    else this.tellState()
  }

  private tellLeft(userId: string): void {
    this.playback.stopWaitingFor(userId)
    const user = this.participant(userId)
    this.tell({ type: 'user_left', user_id: userId, user, connected_count: this.connected.size })
    this.tellState()
  }

  private tellState(except?: RoomConnection): void {
    const room = this.payload
    for (const end of this.ends) if (end !== except) end.receive({ type: 'room_state', room })
  }

  private tell(event: WatchServerEvent): void {
    for (const end of this.ends) end.receive(event)
  }

  private participant(userId: string): WatchParticipantPayload {
    return participantOf(this.world, userId)
  }
}

export function participantOf(world: World, userId: string): WatchParticipantPayload {
  const profile = accounts(world).all.get(userId)?.profile
  if (!profile) throw new ApiError(404, 'NOT_FOUND')
  const { id, username, name, avatar, is_admin } = profile
  return { id, username, name, avatar, is_admin }
}

/*
 * Runs one watch room: who belongs to it, who is connected, its chat and its shared playback.
 * Users first become members through `join` or `rejoin`, then `connect` attaches a client, and a
 * user may have several. Commands go to the chat or to `RoomPlayback`, and the results are sent to
 * the connections. Losing a connection keeps the membership for a while, whereas leaving ends it
 * at once. The room finishes when its last member goes or when `finish` is called.
 */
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
  close?: () => void
  /** A bot, not a real user. */
  isBot?: boolean
}

type RoomCommand = Exclude<WatchCommand, { type: 'ping' }>

const { viewers: maxViewers, chatMessages: maxMessages } = watchRoomLimits
/** How long a disconnected user stays a member, in milliseconds. */
const rejoinTimeout = 60_000

export class WatchRoom {
  readonly id: string
  readonly creatorId: string
  readonly animeId: number
  readonly playback: RoomPlayback
  readonly visibility: WatchRoomCreateRequest['visibility']
  /**
   * Oldest first, cut to `maxMessages`.
   */
  readonly chat: WatchChatMessagePayload[] = []
  isFinished = false
  private readonly inviteToken: string | null
  /** Members, connected or not. */
  private readonly members = new Set<string>()
  /** Users who may rejoin without an invitation. */
  private readonly formerMembers = new Set<string>()
  /**
   * Compared by identity, so a client must disconnect with the same object that it connected with.
   */
  private readonly connections = new Set<RoomConnection>()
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
    this.inviteToken = request.visibility === 'private' ? randomToken() : null
    this.playback = new RoomPlayback(world, request.playback_state)
    this.addMember(creatorId)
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
      invite_token: this.inviteToken,
      participants: [...this.members].map((id) => this.participant(id)),
      max_participants: maxViewers,
      chat_history_limit: maxMessages,
      visibility: this.visibility,
      state: this.playback.state,
    }
  }

  get connected(): Set<string> {
    // Counts users, not tabs: two connections of one user give one id.
    return new Set([...this.connections].map(({ userId }) => userId))
  }

  get hasRealUsers(): boolean {
    // Looks at connections, not members, so a room whose people are all disconnected has no real
    // users.
    return [...this.connections].some(({ isBot }) => !isBot)
  }

  join(userId: string, inviteToken: string | null): void {
    if (this.isFinished) throw new ApiError(404, 'NOT_FOUND')
    // Public rooms ignore the token. In a private room, a newcomer without the right token is
    // refused.
    if (!this.canJoin(userId) && inviteToken !== this.inviteToken)
      throw new ApiError(403, 'FORBIDDEN')
    // Comes before `addMember`, which would refuse an existing member when the room is full.
    if (this.members.has(userId)) return
    this.addMember(userId)
    this.broadcastState()
  }

  /** Former members need no invitation, and are let in even to be told that the room is closed. */
  rejoin(userId: string): void {
    // Does nothing for a former member of a finished room, so that `connect` can send them
    // `room_finished`. Others get the errors of `join`; the null token admits no newcomer to a
    // private room.
    if (!this.isFinished || !this.formerMembers.has(userId)) this.join(userId, null)
  }

  connect(connection: RoomConnection): void {
    const { userId } = connection
    if (this.isFinished) {
      connection.receive({ type: 'room_finished' })
      return
    }
    // Must be read before the connection is added, or it would be true for everyone.
    const isReconnect = this.connected.has(userId)
    this.connections.add(connection)
    // The full state goes first, so the client has a room to apply the next event to. A second tab
    // then gets just the count, and the others are not told of a new user.
    connection.receive({ type: 'room_state', room: this.payload })
    const connected_count = this.connected.size
    if (isReconnect) connection.receive({ type: 'connected_count', connected_count })
    else this.broadcast({ type: 'user_joined', user: this.participant(userId), connected_count })
  }

  disconnect(connection: RoomConnection): void {
    const { userId } = connection
    // `leave` and `finish` have already removed their connections, so a socket that closes
    // afterwards announces nothing. Neither does closing one of several tabs.
    if (!this.connections.delete(connection) || this.connected.has(userId)) return
    this.announceLeave(userId)
    // Reconnecting does not cancel the timer; `removeMember` checks for a connection instead.
    // `unref` lets the process exit while it waits.
    setTimeout(() => this.removeMember(userId), rejoinTimeout).unref()
  }

  /** Leaves in all tabs. */
  leave(userId: string): void {
    for (const connection of this.connections) {
      if (connection.userId !== userId) continue
      // Removed before closing, so that the `disconnect` that follows finds nothing to do.
      this.connections.delete(connection)
      connection.close?.()
    }
    // After leaving on purpose, a user needs an invitation to a private room again. A timeout does
    // not take this right away.
    this.formerMembers.delete(userId)
    if (this.members.delete(userId) && this.members.size > 0) this.announceLeave(userId)
    // Bots are members too, so a room with a bot in it stays open.
    if (this.members.size === 0) this.finish()
  }

  finish(): void {
    this.isFinished = true
    this.broadcast({ type: 'room_finished' })
    // Cleared after the broadcast, which needs the connections. The sockets are not closed here.
    this.connections.clear()
  }

  handleCommand(connection: RoomConnection, command: RoomCommand): void {
    // The user may have left in another tab.
    if (!this.members.has(connection.userId)) return
    if (command.type === 'chat_message') {
      this.addChatMessage(connection, command.message_id, command.body)
      return
    }
    const { command_id } = command
    // Read before the command runs, to see below whether it changed anything.
    const { version } = this.playback.state
    const status = this.playback.handleCommand(connection.userId, command)
    const room = this.payload
    // The sender gets the current room even on a conflict, and can continue from it. The others
    // hear only of real changes.
    connection.receive({ type: 'command_result', command_id, status, room })
    if (room.state.version !== version) this.broadcastState(connection)
  }

  private addChatMessage(connection: RoomConnection, message_id: string, body: string): void {
    // Idempotent: a message sent again is confirmed, not repeated.
    const existing = this.chat.find((message) => message.message_id === message_id)
    if (existing) {
      connection.receive(existing)
      return
    }
    const message: WatchChatMessagePayload = {
      type: 'chat_message',
      message_id,
      sender_id: connection.userId,
      body,
      sender: this.participant(connection.userId),
      timestamp: this.world.date().toISOString(),
    }
    this.chat.push(message)
    // Below the limit the count is negative, and `splice` then removes nothing: 3 messages with a
    // limit of 5 give -2, while 6 give 1. A dropped message id is no longer recognized as a
    // repeat.
    this.chat.splice(0, this.chat.length - maxMessages)
    this.broadcast(message)
    for (const { profile } of mentionedAccounts(this.world, body, connection.userId)) {
      // Connected users have just received the message, and those who could not enter the room get
      // no notification.
      if (this.connected.has(profile.id) || !this.canJoin(profile.id)) continue
      const target = { message_id, room_id: this.id, anime_id: this.animeId }
      addNotification(this.world, profile.id, connection.userId, {
        type: 'watch_mention',
        ...target,
      })
    }
  }

  private canJoin(userId: string): boolean {
    return this.visibility === 'public' || this.formerMembers.has(userId)
  }

  private addMember(userId: string): void {
    if (this.members.size === maxViewers) throw new ApiError(409, 'WATCH_ROOM_FULL')
    this.members.add(userId)
    this.formerMembers.add(userId)
  }

  private removeMember(userId: string): void {
    // The deletion comes last, so it does not happen while the user is connected or after the room
    // has finished.
    if (this.isFinished || this.connected.has(userId) || !this.members.delete(userId)) return
    if (this.members.size === 0) this.finish()
    else this.broadcastState()
  }

  private announceLeave(userId: string): void {
    // Done first, so that the state sent below no longer waits for this user.
    this.playback.clearBuffering(userId)
    const user = this.participant(userId)
    this.broadcast({
      type: 'user_left',
      user_id: userId,
      user,
      connected_count: this.connected.size,
    })
    this.broadcastState()
  }

  private broadcastState(except?: RoomConnection): void {
    const room = this.payload
    for (const connection of this.connections)
      if (connection !== except) connection.receive({ type: 'room_state', room })
  }

  private broadcast(event: WatchServerEvent): void {
    for (const connection of this.connections) connection.receive(event)
  }

  private participant(userId: string): WatchParticipantPayload {
    return participantOf(this.world, userId)
  }
}

export function participantOf(world: World, userId: string): WatchParticipantPayload {
  const profile = accounts(world).all.get(userId)?.profile
  if (!profile) throw new ApiError(404, 'NOT_FOUND')
  // Picks the public fields, so the rest of the profile is not sent to the room.
  const { id, username, name, avatar, is_admin } = profile
  return { id, username, name, avatar, is_admin }
}

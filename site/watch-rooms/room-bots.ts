import { randomUUID } from 'node:crypto'
import type { WatchServerEvent } from '@/shared/contracts/watch-rooms.contract'
import { isSignedIn, pickBot } from '../people/bots'
import { greetings, welcomeMessages } from '../seed/watch-rooms'
import { actAsBot, botReply } from '../social/bot-replies'
import type { World } from '../state-and-clock'
import type { RoomConnection, WatchRoom } from './watch-room'

const videoSeconds = 100
const joinDelay = 6000
const greetingDelay = 1500
const replyDelay = 2700

/** A user whom the mock backend plays. */
export class RoomBot implements RoomConnection {
  readonly userId: string
  readonly isBot = true
  protected readonly room: WatchRoom
  protected readonly world: World

  constructor(world: World, room: WatchRoom, userId: string) {
    this.world = world
    this.room = room
    this.userId = userId
  }

  receive(_event: WatchServerEvent): void {}
}

/** Greets viewers who join, and replies to their messages. One per room is enough. */
export class ChattingBot extends RoomBot {
  private readonly greeted = new Set<string>()

  override receive(event: WatchServerEvent): void {
    if (event.type === 'user_joined') {
      const { user, connected_count: count } = event
      if (this.isRealViewer(user.id) && !this.greeted.has(user.id)) {
        this.greeted.add(user.id)
        this.sendMessage(greetingDelay, pick(welcomeMessages, this.greeted.size + count))
      }
      if (user.id === this.userId && this.hasRealViewer())
        this.sendMessage(greetingDelay, pick(greetings, count))
    }
    if (event.type === 'chat_message' && this.isRealViewer(event.sender_id)) {
      this.sendMessage(replyDelay, botReply(event.body))
    }
  }

  private hasRealViewer(): boolean {
    return [...this.room.connected].some((id) => this.isRealViewer(id))
  }

  private isRealViewer(userId: string): boolean {
    return userId !== this.userId && isSignedIn(this.world, userId)
  }

  private sendMessage(delay: number, body: string): void {
    actAsBot(this.world, this.userId, delay, () => {
      if (this.room.isFinished) return
      this.room.handleCommand(this, { type: 'chat_message', message_id: randomUUID(), body })
    })
  }
}

const pick = (texts: readonly string[], number: number) => texts[number % texts.length] as string

/** Bots never press play, so the video restarts before a viewer joins near its end. */
export function restartEndedVideo(room: WatchRoom): void {
  if (!room.hasRealUsers) room.playback.restartAfter(videoSeconds - 20)
}

/** A bot joins a public room if its host is alone in it, so that one person can try the feature alone. */
export function offerRoomBot(world: World, room: WatchRoom): void {
  setTimeout(() => {
    const { creatorId, connected } = room
    const bot = pickBot(world, creatorId)
    const isAlone = connected.size === 1 && connected.has(creatorId)
    if (!bot || !isAlone || room.visibility === 'private') return
    room.join(bot, null)
    room.connect(new ChattingBot(world, room, bot))
  }, joinDelay).unref()
}

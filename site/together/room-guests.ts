import { randomUUID } from 'node:crypto'
import type { WatchServerEvent } from '@/shared/contracts/watch-rooms.contract'
import { companyFor, isSignedIn } from '../people/company'
import { hellos, welcomes } from '../seed/watch-rooms'
import { answerTo, inTheirPlace } from '../social/answers'
import type { World } from '../world'
import type { WatchEnd, WatchRoom } from './watch-room'

const filmSeconds = 100
const comesAfter = 6000
const greetsAfter = 1500
const answersAfter = 2700

/** Somebody of the site who has come to watch. */
export class RoomGuest implements WatchEnd {
  readonly userId: string
  readonly isPlayed = true
  protected readonly room: WatchRoom
  protected readonly world: World

  constructor(world: World, room: WatchRoom, userId: string) {
    this.world = world
    this.room = room
    this.userId = userId
  }

  receive(_event: WatchServerEvent): void {}
}

/** Greets viewers who come in, and answers them. One such guest is enough for a room. */
export class TalkativeGuest extends RoomGuest {
  private readonly greeted = new Set<string>()

  override receive(event: WatchServerEvent): void {
    if (event.type === 'user_joined') {
      const { user, connected_count: count } = event
      if (this.isVisitor(user.id) && !this.greeted.has(user.id)) {
        this.greeted.add(user.id)
        this.say(greetsAfter, pick(welcomes, this.greeted.size + count))
      }
      if (user.id === this.userId && this.hasVisitor()) this.say(greetsAfter, pick(hellos, count))
    }
    if (event.type === 'chat_message' && this.isVisitor(event.sender_id)) {
      this.say(answersAfter, answerTo(event.body))
    }
  }

  private hasVisitor(): boolean {
    return [...this.room.connected].some((id) => this.isVisitor(id))
  }

  private isVisitor(userId: string): boolean {
    return userId !== this.userId && isSignedIn(this.world, userId)
  }

  private say(wait: number, body: string): void {
    inTheirPlace(this.world, this.userId, wait, () => {
      if (this.room.isFinished) return
      this.room.obey(this, { type: 'chat_message', message_id: randomUUID(), body })
    })
  }
}

const pick = (texts: readonly string[], number: number) => texts[number % texts.length] as string

/** The site's guests never press play: a viewer who joins them finds the film running all the same. */
export function keepFilmGoing(room: WatchRoom): void {
  if (!room.hasVisitors) room.playback.startAgainAfter(filmSeconds - 20)
}

/** Somebody comes into a public room in which its creator sits alone: so one person alone can try it. */
export function offerCompany(world: World, room: WatchRoom): void {
  setTimeout(() => {
    const { creatorId, connected } = room
    const friend = companyFor(world, creatorId)
    const isAlone = connected.size === 1 && connected.has(creatorId)
    if (!friend || !isAlone || room.visibility === 'private') return
    room.join(friend, null)
    room.connect(new TalkativeGuest(world, room, friend))
  }, comesAfter).unref()
}

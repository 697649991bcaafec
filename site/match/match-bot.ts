/*
 * Lets an existing user play the second member of a match room. After a delay the bot joins and
 * connects like a client. Events with a queue tell it what to vote on; a timer then casts one vote
 * at a time, and proposes titles for the next round once the queue is used up.
 */
import type { MatchServerEvent } from '@/shared/contracts/match.contract'
import { catalog } from '../catalog/catalog'
import { recommend } from '../catalog/recommendations'
import { libraryOf } from '../library/library'
import { pickBot } from '../people/bots'
import type { World } from '../state-and-clock'
import type { MatchConnection, MatchRoom } from './match-sessions'

const acceptsAfterMs = 6000

/** A bot accepts the invitation when no other viewer is signed in, so that one person can try the feature alone. */
export function offerMatchBot(world: World, room: MatchRoom): void {
  schedule(acceptsAfterMs, () => {
    // Read when the timer fires, not when it is set: joining replaces the session object, and a
    // person may have joined or finished the room by then.
    const { creator_id: creatorId, partner_id: partnerId } = room.session
    const friend = pickBot(world, creatorId)
    if (partnerId !== null || room.isFinished || !friend) return
    room.join(friend)
    room.connect(new MatchBot(world, room, friend))
  })
}

/** Swipes like a person, based on the bot's library. */
class MatchBot implements MatchConnection {
  readonly userId: string
  private readonly world: World
  private readonly room: MatchRoom
  private readonly voted = new Set<number>()
  private queue: number[] = []
  private round = 0
  private isBusy = false

  constructor(world: World, room: MatchRoom, userId: string) {
    this.world = world
    this.room = room
    this.userId = userId
  }

  receive(event: MatchServerEvent): void {
    // Of the events, the bot needs just those that carry a queue and its round.
    if (event.type !== 'snapshot' && event.type !== 'sync_queue') return
    this.round = event.round
    this.queue = event.queue.map(({ id }) => id)
    this.voteNext()
  }

  private voteNext(): void {
    // Events can arrive while a timer is pending. The flag keeps it to one timer, so votes don't
    // speed up.
    if (this.isBusy || this.room.isFinished) return
    this.isBusy = true
    // Waits between 900 and 2000 ms.
    schedule(900 + Math.random() * 1100, () => {
      // Cleared before a command is sent, because the room can answer a proposal with a new queue
      // within the same call, and receive must then be able to schedule the next vote.
      this.isBusy = false
      const [next] = this.queue.filter((id) => !this.voted.has(id))
      if (next === undefined) {
        const ids = this.recommendedIds().slice(0, 20)
        this.room.handleCommand(this.userId, { type: 'rec_list', round: this.round, ids })
        return
      }
      this.voted.add(next)
      const liked = this.recommendedIds().includes(next)
      this.room.handleCommand(this.userId, { type: 'vote', anilist_id: next, liked })
      this.voteNext()
    })
  }

  /** The half of the catalog that is closest to the bot's library. */
  private recommendedIds(): number[] {
    const titles = catalog(this.world).all()
    const libraryIds = [...libraryOf(this.world, this.userId).keys()]
    const recommended = recommend(titles, libraryIds).map(({ summary }) => summary.id)
    const unseen = recommended.filter((id) => !this.voted.has(id))
    return [...unseen.slice(0, titles.length / 2), ...libraryIds]
  }
}

/** An unreferenced timer doesn't keep the process alive. */
function schedule(milliseconds: number, act: () => void): void {
  setTimeout(act, milliseconds).unref()
}

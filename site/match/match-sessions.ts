/*
 * Runs sessions in which two users vote on one queue of titles, and a title that both like becomes
 * a match. A room keeps the votes, proposals and connections. Clients send votes and title
 * proposals to handleCommand, and the room broadcasts what follows from them. Once the members who
 * have voted on the whole queue have proposed titles, makeQueue builds the next queue and raises
 * the round. MatchSessions finds a room by its code for joining and by its id for members.
 */
import { randomInt, randomUUID } from 'node:crypto'
import type {
  MatchAnimeCard,
  MatchCommand,
  MatchedAnime,
  MatchServerEvent,
  MatchSession,
} from '@/shared/contracts/match.contract'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { stateSlice, type World } from '../state-and-clock'

/** A connected client of a session. */
export interface MatchConnection {
  userId: string
  receive: (event: MatchServerEvent) => void
}

const newTitlesPerRound = 12

export class MatchRoom {
  session: MatchSession
  isFinished = false
  /**
   * 0 until the first queue is made, then one more with each new queue.
   */
  private round = 0
  private queue: number[] = []
  private readonly matches: MatchedAnime[] = []
  /**
   * Votes by user id, then by title id. A dislike is stored as false, so a missing key means that
   * the user hasn't voted.
   */
  private readonly votes = new Map<string, Map<number, boolean>>()
  /** The titles that each user's client has proposed for the next round. */
  private readonly proposals = new Map<string, number[]>()
  /**
   * One user can have several connections, such as two tabs. That's why connectedCount counts
   * distinct user ids.
   */
  private readonly connections = new Set<MatchConnection>()
  private readonly world: World

  constructor(world: World, creatorId: string) {
    this.world = world
    this.session = {
      id: randomUUID(),
      code: createCode(),
      creator_id: creatorId,
      partner_id: null,
    }
  }

  get members(): string[] {
    const { creator_id, partner_id } = this.session
    return partner_id === null ? [creator_id] : [creator_id, partner_id]
  }

  join(userId: string): void {
    if (userId === this.session.creator_id) throw new ApiError(409, 'MATCH_SELF_JOIN')
    // A partner who joins again changes nothing and causes no second partner_joined event.
    if (this.session.partner_id === userId && !this.isFinished) return
    if (this.session.partner_id || this.isFinished) {
      throw new ApiError(409, 'MATCH_SESSION_UNAVAILABLE')
    }
    // The session is replaced, not modified, so a reference taken earlier still shows no partner.
    this.session = { ...this.session, partner_id: userId }
    this.broadcast({ type: 'partner_joined', session: this.session })
  }

  /**
   * The newcomer gets the snapshot before any broadcast, so later events have a state to apply to.
   * It is already in the set by then and receives its own user_connected event too. In a finished
   * room it still gets the snapshot with the matches, followed by session_finished.
   */
  connect(connection: MatchConnection): void {
    const { userId } = connection
    const { session, round } = this
    this.connections.add(connection)
    connection.receive({
      type: 'snapshot',
      session,
      round,
      matches: this.matches,
      queue: this.queue.flatMap((id) => this.card(id)),
      voted_ids: [...this.votesOf(userId).keys()],
    })
    if (this.isFinished) {
      connection.receive({ type: 'session_finished' })
      return
    }
    this.broadcast({
      type: 'user_connected',
      user_id: userId,
      connected_count: this.connectedCount,
    })
    // Covers a client that voted on the whole queue but reconnects before its proposal was
    // received. The room would keep waiting for that list, so it asks for it. In round 0 the queue
    // is empty and hasFinished is true for everybody, hence the check of the round.
    if (round > 0 && this.hasFinished(userId) && !this.proposals.has(userId)) {
      connection.receive({ type: 'need_resync', round })
    }
  }

  disconnect(connection: MatchConnection): void {
    this.connections.delete(connection)
    const { userId: user_id } = connection
    this.broadcast({ type: 'user_disconnected', user_id, connected_count: this.connectedCount })
  }

  handleCommand(userId: string, command: MatchCommand): void {
    if (command.type === 'vote') this.vote(userId, command.anilist_id, command.liked)
    // A list made for an earlier round is dropped. A second list from the same user in one round
    // replaces the first.
    if (command.type === 'rec_list' && command.round === this.round) {
      this.proposals.set(userId, command.ids)
      this.makeQueue()
    }
  }

  finish(): void {
    this.isFinished = true
    this.broadcast({ type: 'session_finished' })
  }

  private get connectedCount(): number {
    return new Set([...this.connections].map(({ userId }) => userId)).size
  }

  private broadcast(event: MatchServerEvent): void {
    for (const connection of this.connections) connection.receive(event)
  }

  private votesOf(userId: string): Map<number, boolean> {
    const votes = this.votes.get(userId) ?? new Map<number, boolean>()
    this.votes.set(userId, votes)
    return votes
  }

  private hasFinished(userId: string): boolean {
    // True for an empty queue, so before the first round each member counts as finished and has to
    // propose titles.
    return this.queue.every((id) => this.votesOf(userId).has(id))
  }

  private vote(userId: string, anilist_id: number, liked: boolean): void {
    this.votesOf(userId).set(anilist_id, liked)
    this.broadcast({ type: 'vote_registered', user_id: userId, anilist_id })
    // A missing vote gives undefined and a dislike gives false, and both prevent a match.
    const isShared = this.members.every((member) => this.votesOf(member).get(anilist_id))
    const isKnown = this.matches.some((match) => match.anilist_id === anilist_id)
    const anime = catalog(this.world).summary(anilist_id)
    // The creator alone would pass the isShared test with a single like, so two members are
    // required. A repeated like doesn't create the match twice, and a later dislike doesn't remove
    // it.
    if (!isShared || isKnown || !anime || this.members.length < 2) return
    const { title, title_en, title_romaji, image } = anime
    const match = { type: 'match' as const, anilist_id, title, title_en, title_romaji, image }
    this.matches.push(match)
    this.broadcast(match)
  }

  /**
   * A user who has voted on all titles gets new ones at once. What the other one hasn't voted on yet stays first in the
   * queue.
   */
  private makeQueue(): void {
    const finished = this.members.filter((member) => this.hasFinished(member))
    // Waits only for members who have voted on everything. Somebody still voting holds up nobody.
    if (finished.some((member) => !this.proposals.has(member))) return
    const isDone = (id: number) => this.members.every((member) => this.votesOf(member).has(id))
    // A vote by one member is enough to keep a title from being proposed again.
    const isNew = (id: number) =>
      !this.queue.includes(id) && !this.members.some((member) => this.votesOf(member).has(id))
    const proposed = interleave([...this.proposals.values()]).filter(isNew)
    // If the queue is 1, 2, 3 and one member has voted on all of it but the other only on 1, then
    // 2 and 3 stay, followed by up to 12 new titles.
    const rest = this.queue.filter((id) => !isDone(id))
    this.queue = [...rest, ...proposed.slice(0, newTitlesPerRound)]
    this.round += 1
    // Members without new titles keep their proposals for the next round.
    for (const member of this.members) {
      // A member with something left to vote on has to propose again after that, based on the
      // newer votes.
      if (!this.hasFinished(member)) this.proposals.delete(member)
    }
    const queue = this.queue.flatMap((id) => this.card(id))
    this.broadcast({ type: 'sync_queue', round: this.round, queue })
  }

  /**
   * Returns a list of one card or none, so that flatMap leaves out titles that the catalog has no
   * summary for.
   */
  private card(animeId: number): MatchAnimeCard[] {
    const anime = catalog(this.world).summary(animeId)
    if (!anime) return []
    const { id, title, title_en, title_romaji, image, rating, year } = anime
    const { episodes, synopsis, genres, format } = anime
    return [
      {
        id,
        title,
        title_en,
        title_romaji,
        image,
        rating,
        year,
        episodes,
        synopsis,
        genres,
        format,
      },
    ]
  }
}

/** Interleaves the lists, without duplicates. */
function interleave(lists: number[][]): number[] {
  // For the lists 1, 2, 3 and 2, 4 the turns are 1, 2, then 2, 4, then 3, and the result is 1, 2,
  // 4, 3. The shorter list adds nothing once it has run out.
  const longest = Math.max(...lists.map((list) => list.length))
  const turns = Array.from({ length: longest }, (_, turn) =>
    lists.flatMap((list) => list[turn] ?? []),
  )
  return [...new Set(turns.flat())]
}

function createCode(): string {
  // Leaves out I, O, 0 and 1, which are easy to confuse when a code is read aloud or typed.
  const alphabet = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'
  return Array.from({ length: 6 }, () => alphabet[randomInt(alphabet.length)]).join('')
}

class MatchSessions {
  private readonly rooms = new Map<string, MatchRoom>()
  private readonly world: World

  constructor(world: World) {
    this.world = world
  }

  create(creatorId: string): MatchRoom {
    const room = new MatchRoom(this.world, creatorId)
    this.rooms.set(room.session.id, room)
    return room
  }

  join(code: string, userId: string): MatchRoom {
    const room = [...this.rooms.values()].find(({ session }) => session.code === code)
    if (!room) throw new ApiError(404, 'MATCH_SESSION_UNAVAILABLE')
    room.join(userId)
    return room
  }

  /** Only the session's two members can access it. */
  require(id: string | undefined, userId: string): MatchRoom {
    const room = this.rooms.get(id ?? '')
    // An unknown id and a room of other people give the same 404, so the answer doesn't reveal
    // that a room exists.
    if (!room?.members.includes(userId)) throw new ApiError(404, 'NOT_FOUND')
    return room
  }
}

export const matchSessions = stateSlice((world) => new MatchSessions(world))

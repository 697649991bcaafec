import type { SocialFollowStatus } from '@/shared/contracts/profiles.contract'
import { Refusal } from '../api'
import { seedTies, type Tie } from '../seed/ties'
import { slice, type World } from '../world'
import { type Account, type AnyCall, accounts, closedTo, viewerOf } from './accounts'

/** Who follows whom, who has asked to, and who wants nothing to do with whom. People go by their ids. */
class SocialGraph {
  private follows: Tie[]
  private requests: Tie[]
  private blocks: Tie[]
  private readonly world: World

  constructor(world: World) {
    this.world = world
    const { follows, requests, blocks } = seedTies(world.now())
    this.follows = follows
    this.requests = requests
    this.blocks = blocks
  }

  status(from: string, to: string): SocialFollowStatus {
    if (hasTie(this.follows, from, to)) return 'accepted'
    return hasTie(this.requests, from, to) ? 'pending' : 'none'
  }

  isBlocking(from: string, to: string): boolean {
    return hasTie(this.blocks, from, to)
  }

  /** Whether either of two people has blocked the other. */
  areApart(one: string, other: string): boolean {
    return this.isBlocking(one, other) || this.isBlocking(other, one)
  }

  // The last ones first.

  followersOf(id: string): string[] {
    return this.follows.flatMap(({ from, to }) => (to === id ? from : []))
  }

  followedBy(id: string): string[] {
    return this.follows.flatMap(({ from, to }) => (from === id ? to : []))
  }

  blockedBy(id: string): string[] {
    return this.blocks.flatMap(({ from, to }) => (from === id ? to : []))
  }

  requestsTo(id: string): Tie[] {
    return this.requests.filter(({ to }) => to === id)
  }

  follow(from: string, to: string): void {
    this.follows.unshift(this.tie(from, to))
    this.requests = without(this.requests, from, to)
  }

  ask(from: string, to: string): void {
    this.requests.unshift(this.tie(from, to))
  }

  leave(from: string, to: string): void {
    this.follows = without(this.follows, from, to)
    this.requests = without(this.requests, from, to)
  }

  block(from: string, to: string): void {
    this.leave(from, to)
    this.leave(to, from)
    if (!this.isBlocking(from, to)) this.blocks.unshift(this.tie(from, to))
  }

  unblock(from: string, to: string): void {
    this.blocks = without(this.blocks, from, to)
  }

  private tie(from: string, to: string): Tie {
    return { id: crypto.randomUUID(), from, to, created_at: this.world.date().toISOString() }
  }
}

const isTie = (tie: Tie, from: string, to: string) => tie.from === from && tie.to === to
const hasTie = (ties: Tie[], from: string, to: string) => ties.some((tie) => isTie(tie, from, to))
const without = (ties: Tie[], from: string, to: string) =>
  ties.filter((tie) => !isTie(tie, from, to))

export const socialGraph = slice((world) => new SocialGraph(world))

/** Whether a person's posts, lists and activity are open to a viewer; a guest has no account. */
export function mayLookAt(world: World, person: Account, viewer: Account | undefined): boolean {
  const { id, is_private } = person.profile
  if (!viewer) return !is_private
  if (viewer === person) return true
  const graph = socialGraph(world)
  if (graph.areApart(viewer.profile.id, id)) return false
  return !is_private || graph.status(viewer.profile.id, id) === 'accepted'
}

/** Refuses a direct message to somebody whom the writer doesn't follow, or who is blocked on either side. */
export function requireMayWriteTo(world: World, writer: Account, reader: Account): void {
  const [from, to] = [writer.profile.id, reader.profile.id]
  const graph = socialGraph(world)
  if (from === to) throw new Refusal(403, 'DIRECT_MESSAGE_SELF_SEND')
  if (graph.areApart(from, to)) throw new Refusal(403, 'DIRECT_MESSAGE_FORBIDDEN')
  if (graph.status(from, to) !== 'accepted') {
    throw new Refusal(403, 'DIRECT_MESSAGE_FOLLOW_REQUIRED')
  }
}

/** The account that a path names, whether or not the viewer may see what it holds. */
export function requireNamed({ world, params }: AnyCall & { params: Record<string, string> }) {
  const account = accounts(world).named(params['username'] ?? '')
  if (!account) throw new Refusal(404, 'NOT_FOUND')
  return account
}

/** The account whose lists a path names, when they are open to the viewer who asks. */
export function requireOpenAccount(call: AnyCall, id: string): Account {
  const account = accounts(call.world).all.get(id)
  if (!account) throw new Refusal(404, 'NOT_FOUND')
  const viewer = viewerOf(call)
  if (!mayLookAt(call.world, account, viewer)) throw closedTo(viewer)
  return account
}

/*
 * Keeps the relations between users in three in-memory lists and decides from them who may view or
 * message whom. Each relation is directed, from the user who acts to the user acted upon, and a
 * follow request becomes a follow by moving between lists. The class stores and answers without
 * judging permission; the functions after it combine its answers with account privacy and raise
 * the API errors. Routes are expected to check the current status before they add a follow or a
 * request.
 */
import type { SocialFollowStatus } from '@/shared/contracts/profiles.contract'
import { ApiError } from '../api'
import { seedRelations, type UserRelation } from '../seed/follows-and-blocks'
import { stateSlice, type World } from '../state-and-clock'
import { type Account, type AnyCall, accessDenied, accounts, viewerOf } from './accounts'

/** Follows, follow requests and blocks, by user id. */
class SocialGraph {
  /**
   * Reassigned on removal, because `withoutRelation` builds a new array, so a reference kept from
   * earlier goes stale.
   */
  private follows: UserRelation[]
  private requests: UserRelation[]
  private blocks: UserRelation[]
  private readonly world: World

  constructor(world: World) {
    this.world = world
    const { follows, requests, blocks } = seedRelations(world.now())
    this.follows = follows
    this.requests = requests
    this.blocks = blocks
  }

  /**
   * Looks in one direction: if A follows B, `status(A, B)` is `accepted` while `status(B, A)` may
   * still be `none`.
   */
  status(from: string, to: string): SocialFollowStatus {
    if (hasRelation(this.follows, from, to)) return 'accepted'
    return hasRelation(this.requests, from, to) ? 'pending' : 'none'
  }

  isBlocking(from: string, to: string): boolean {
    return hasRelation(this.blocks, from, to)
  }

  isBlockedEitherWay(one: string, other: string): boolean {
    return this.isBlocking(one, other) || this.isBlocking(other, one)
  }

  // Newest first.

  followersOf(id: string): string[] {
    // An empty array adds nothing to the result, so this filters and maps in one pass. With C→A,
    // B→A and A→B stored, the followers of A are C and B.
    return this.follows.flatMap(({ from, to }) => (to === id ? from : []))
  }

  followedBy(id: string): string[] {
    return this.follows.flatMap(({ from, to }) => (from === id ? to : []))
  }

  blockedBy(id: string): string[] {
    return this.blocks.flatMap(({ from, to }) => (from === id ? to : []))
  }

  /**
   * Returns whole relations instead of ids, since the pending list also shows the request's id and
   * time.
   */
  requestsTo(id: string): UserRelation[] {
    return this.requests.filter(({ to }) => to === id)
  }

  /**
   * Does not look for an existing follow; a second call would store a duplicate and raise the
   * follower count. Any pending request is dropped so that the pair is not in both lists.
   */
  follow(from: string, to: string): void {
    this.follows.unshift(this.createRelation(from, to))
    this.requests = withoutRelation(this.requests, from, to)
  }

  requestFollow(from: string, to: string): void {
    this.requests.unshift(this.createRelation(from, to))
  }

  /**
   * Clears both lists, which lets it serve for unfollowing, withdrawing a request and rejecting
   * one.
   */
  unfollow(from: string, to: string): void {
    this.follows = withoutRelation(this.follows, from, to)
    this.requests = withoutRelation(this.requests, from, to)
  }

  /**
   * Ends follows and requests both ways, and unblocking later does not bring them back. A repeated
   * block keeps the first relation.
   */
  block(from: string, to: string): void {
    this.unfollow(from, to)
    this.unfollow(to, from)
    if (!this.isBlocking(from, to)) this.blocks.unshift(this.createRelation(from, to))
  }

  unblock(from: string, to: string): void {
    this.blocks = withoutRelation(this.blocks, from, to)
  }

  /**
   * Takes the time from the world's clock, so relations follow a clock that was moved forward.
   */
  private createRelation(from: string, to: string): UserRelation {
    return { id: crypto.randomUUID(), from, to, created_at: this.world.date().toISOString() }
  }
}

const isRelation = (relation: UserRelation, from: string, to: string) =>
  relation.from === from && relation.to === to
const hasRelation = (relations: UserRelation[], from: string, to: string) =>
  relations.some((relation) => isRelation(relation, from, to))
const withoutRelation = (relations: UserRelation[], from: string, to: string) =>
  relations.filter((relation) => !isRelation(relation, from, to))

export const socialGraph = stateSlice((world) => new SocialGraph(world))

/** Whether a viewer may see a user's posts, lists and activity. */
export function canViewProfile(
  world: World,
  person: Account,
  viewer: Account | undefined,
): boolean {
  const { id, is_private } = person.profile
  if (!viewer) return !is_private
  // Compares account objects, not ids, so both must be the same stored object. It comes before the
  // privacy check, as owners do not follow themselves.
  if (viewer === person) return true
  const graph = socialGraph(world)
  // Closes public profiles too, which the privacy test below would let through.
  if (graph.isBlockedEitherWay(viewer.profile.id, id)) return false
  return !is_private || graph.status(viewer.profile.id, id) === 'accepted'
}

/** Direct messages need a follow, and no block in either direction. */
export function requireCanMessage(world: World, sender: Account, recipient: Account): void {
  const [from, to] = [sender.profile.id, recipient.profile.id]
  const graph = socialGraph(world)
  if (from === to) throw new ApiError(403, 'DIRECT_MESSAGE_SELF_SEND')
  // Blocking removes the follow, so testing the follow first would report a missing follow instead
  // of the block.
  if (graph.isBlockedEitherWay(from, to)) throw new ApiError(403, 'DIRECT_MESSAGE_FORBIDDEN')
  // The sender must follow the recipient; a pending request or a follow the other way is not
  // enough.
  if (graph.status(from, to) !== 'accepted') {
    throw new ApiError(403, 'DIRECT_MESSAGE_FOLLOW_REQUIRED')
  }
}

/** The user named in the path, whether or not the viewer may see their profile. */
export function requireNamedAccount({
  world,
  params,
}: AnyCall & { params: Record<string, string> }) {
  const account = accounts(world).withUsername(params['username'] ?? '')
  if (!account) throw new ApiError(404, 'NOT_FOUND')
  return account
}

/** The account whose content the path names, if the viewer may see it. */
export function requireViewableAccount(call: AnyCall, id: string): Account {
  const account = accounts(call.world).all.get(id)
  if (!account) throw new ApiError(404, 'NOT_FOUND')
  const viewer = viewerOf(call)
  // This is the check that `requireNamedAccount` leaves to its callers.
  if (!canViewProfile(call.world, account, viewer)) throw accessDenied(viewer)
  return account
}

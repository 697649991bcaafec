/*
 * Holds the posts of one world in memory and decides who may see them. The require methods form a
 * ladder, each calling the one before: the post exists, the viewer may know of it, the viewer may
 * read it. Stored posts keep just references to their author and attachments, and read looks these
 * up anew for the given viewer. Changes are made directly on the stored objects, so a Post
 * returned by a lookup is the live one.
 */
import type {
  AnyPostResponse,
  PostAttachmentRequest,
  PostAttachmentResponse,
  PostCreateRequest,
  PostLikeResponse,
  PostVisibility,
} from '@/shared/contracts/posts.contract'
import { trimText } from '@/shared/contracts/tables/text'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { customLists } from '../library/custom-lists'
import { type Account, accessDenied, accounts } from '../people/accounts'
import { authorOf } from '../people/authors'
import { canViewProfile, socialGraph } from '../people/social-graph'
import { seedPosts } from '../seed/feed/feed'
import { stateSlice, type World } from '../state-and-clock'
import { comments } from './comments'

export interface Post {
  id: string
  user_id: string
  visibility: PostVisibility
  created_at: string
  updated_at: string
  body: string
  attachments: PostAttachmentRequest[]
  /** User ids. */
  likes: Set<string>
  /** Likes by users without an account here. */
  extraLikes: number
}

export type Viewer = Account | undefined

class Posts {
  /** Newest first. */
  private all: Post[]
  private readonly world: World

  constructor(world: World) {
    this.world = world
    // Seed posts name lists by title, while attachments need ids, so the callback translates. The
    // lists are therefore created before the posts.
    this.all = seedPosts(world.now(), (owner, name) => {
      const list = customLists(world)
        .ownedBy(owner)
        .find((one) => one.name === name)
      if (!list) throw new RangeError(`Nobody has made the list "${name}"`)
      return list.id
    })
  }

  /** The user's own posts and those of the followed users. */
  feedOf({ profile }: Account): Post[] {
    const graph = socialGraph(this.world)
    // Filtering keeps the order newest first. Visibility plays no part here: read locks what the
    // viewer may not open.
    return this.all.filter(
      ({ user_id }) => user_id === profile.id || graph.status(profile.id, user_id) === 'accepted',
    )
  }

  by(author: Account): Post[] {
    return this.all.filter(({ user_id }) => user_id === author.profile.id)
  }

  require(id: string | undefined): Post {
    const post = this.all.find((known) => known.id === id)
    if (!post) throw new ApiError(404, 'POST_NOT_FOUND')
    return post
  }

  /** A post whose existence the viewer may know of: neither user has blocked the other. */
  requireKnown(id: string | undefined, viewer: Viewer): Post {
    const post = this.require(id)
    // A viewer who isn't signed in has no blocks, so the check is skipped.
    const isBlockedEitherWay =
      viewer && socialGraph(this.world).isBlockedEitherWay(viewer.profile.id, post.user_id)
    // The same error as for a missing post, so that the answer does not reveal the block.
    if (isBlockedEitherWay) throw new ApiError(404, 'POST_NOT_FOUND')
    return post
  }

  /** A post that the viewer may read, like and comment on. */
  requireOpen(id: string | undefined, viewer: Viewer): Post {
    const post = this.requireKnown(id, viewer)
    if (!this.canRead(post, viewer)) throw accessDenied(viewer, 'POST_PRIVATE')
    return post
  }

  create(author: Account, { body, visibility, attachments = [] }: PostCreateRequest): Post {
    const text = trimText(body)
    if (text === '') throw new ApiError(422, 'TEXT_EMPTY')
    // Attachments are compared by their JSON text. Two entries of {"kind":"anime","anime_id":5}
    // give two names but a set of one, and 1 < 2 is rejected. Attachments of different kinds never
    // clash.
    const names = attachments.map((attachment) => JSON.stringify(attachment))
    if (new Set(names).size < names.length) throw new ApiError(409, 'POST_ATTACHMENT_DUPLICATE')
    const now = this.world.date().toISOString()
    const post: Post = {
      id: crypto.randomUUID(),
      user_id: author.profile.id,
      visibility: visibility ?? 'followers',
      created_at: now,
      updated_at: now,
      body: text,
      attachments,
      likes: new Set(),
      extraLikes: 0,
    }
    // Runs the same lookup as reading does, and before the post is stored, so a rejected post
    // leaves nothing behind. A list that belongs to someone else also counts as unavailable.
    if (this.readAttachments(post).some(({ kind }) => kind === 'unavailable')) {
      throw new ApiError(409, 'POST_ATTACHMENT_UNAVAILABLE')
    }
    // Goes to the front, because the feed, the author's page and the seeding of notifications rely
    // on newest first.
    this.all.unshift(post)
    return post
  }

  setVisibility(post: Post, visibility: PostVisibility): void {
    post.visibility = visibility
    post.updated_at = this.world.date().toISOString()
  }

  delete(post: Post): void {
    // Compares objects, not ids, so the post must come from one of the lookups; a copy would
    // remove nothing.
    this.all = this.all.filter((other) => other !== post)
  }

  read(post: Post, viewer: Viewer): AnyPostResponse {
    const { id, user_id, visibility, created_at, updated_at, body } = post
    const author = { id, user_id, ...authorOf(this.world, user_id) }
    const dates = { visibility, created_at, updated_at }
    // A locked post still shows its author, visibility and dates. The counts are zeroed and not
    // passed on, so zero here doesn't mean that nobody liked it.
    if (!this.canRead(post, viewer)) {
      return {
        ...author,
        ...dates,
        is_locked: true,
        body: null,
        attachments: [],
        likes_count: 0,
        comments_count: 0,
        viewer_has_liked: false,
      }
    }
    const attachments = this.readAttachments(post)
    return {
      ...author,
      ...dates,
      is_locked: false,
      body,
      attachments,
      ...this.countLikes(post, viewer),
    }
  }

  countLikes({ id, likes, extraLikes }: Post, viewer: Viewer): PostLikeResponse {
    // With 120 extra likes and 3 ids in the set the total is 123. Only the likes in the set can be
    // undone.
    return {
      likes_count: extraLikes + likes.size,
      comments_count: comments(this.world).count(id),
      viewer_has_liked: viewer !== undefined && likes.has(viewer.profile.id),
    }
  }

  /**
   * The author's profile comes first: if the viewer can't see it, even a public post is locked.
   * After that, a post that isn't public opens for its author and accepted followers.
   */
  private canRead({ user_id, visibility }: Post, viewer: Viewer): boolean {
    const author = accounts(this.world).all.get(user_id)
    if (!author || !canViewProfile(this.world, author, viewer)) return false
    const graph = socialGraph(this.world)
    const follows = viewer && graph.status(viewer.profile.id, user_id) === 'accepted'
    // The author is recognized by object identity, so the viewer must be the very Account object
    // held in accounts. Two missing accounts can't match, since a missing author has already
    // returned.
    return visibility === 'public' || viewer === author || follows === true
  }

  /**
   * Looks attachments up on each call, so a renamed list shows its new name, and one deleted after
   * posting becomes unavailable while the post stays. The order of the attachments is kept.
   */
  private readAttachments({ user_id, attachments }: Post): PostAttachmentResponse[] {
    return attachments.map((attachment) => {
      if (attachment.kind === 'anime') {
        const anime = catalog(this.world).summary(attachment.anime_id)
        if (!anime) return { kind: 'unavailable' }
        const { title, image, year, format } = anime
        return { ...attachment, title, image, year, format }
      }
      // Only the author's own lists are searched, whoever is reading.
      const lists = collectionsOf(this.world, user_id)
      return (
        lists.find(({ collection_id }) => collection_id === attachment.collection_id) ?? {
          kind: 'unavailable',
        }
      )
    })
  }
}

/** A user's lists as post attachments. */
export function collectionsOf(world: World, userId: string) {
  const lists = customLists(world)
  return lists.ownedBy(userId).map((list) => {
    const entries = lists.entriesOf(list)
    return {
      kind: 'collection' as const,
      collection_id: list.id,
      name: list.name,
      anime_count: entries.length,
      images: entries.slice(0, 4).map(({ anime }) => anime?.image ?? null),
    }
  })
}

export const posts = stateSlice((world) => new Posts(world))

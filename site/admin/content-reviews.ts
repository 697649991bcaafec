/*
 * Keeps one review per title, hidden titles included, and turns an administrator's decision into
 * the title's visibility. The state starts from an automatic result for each title, over which the
 * seeded decisions are laid. Reads combine this stored part with the title's own data. A decision
 * must name the revision it was based on; it then replaces the review and hides or shows the title
 * in the catalog.
 */
import type {
  ContentReviewCounts,
  ContentReviewDecisionRequest,
  ContentReviewListItem,
  ContentReviewResponse,
} from '@/shared/contracts/admin-content-review.contract'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { decisions } from '../seed/admin/content-reviews'
import type { SeededTitle } from '../seed/catalog/catalog'
import { stateSlice, type World } from '../state-and-clock'

/** The stored part of a review. The title's own data is added when the review is read. */
type Review = Pick<
  ContentReviewResponse,
  'status' | 'revision' | 'review_method' | 'reviewed_at' | 'rationale' | 'sources'
>

const day = 86_400_000

class ContentReviews {
  private readonly reviews: Map<number, Review>
  private readonly world: World

  constructor(world: World) {
    this.world = world
    this.reviews = new Map(
      catalog(world)
        .withHidden()
        .map(({ summary }) => [summary.id, initialReview(summary, world.now())]),
    )
    // Must follow the initial reviews, since it overwrites them. `reviewed` is an age in days, and
    // revision 2 marks one decision made after the initial state's revision 1.
    for (const { animeId, decision, method, reviewed, rationale, sources } of decisions) {
      const reviewed_at = new Date(world.now() - reviewed * day).toISOString()
      const review = { status: decision, review_method: method, reviewed_at, rationale, sources }
      this.reviews.set(animeId, { ...review, revision: 2 })
    }
  }

  /**
   * The other methods look reviews up through this one, so an unknown id gives a 404 in all of
   * them.
   */
  review(id: number): Review {
    const review = this.reviews.get(id)
    if (!review) throw new ApiError(404, 'NOT_FOUND')
    return review
  }

  counts(): ContentReviewCounts {
    const counts = { pending: 0, allowed: 0, restricted: 0 }
    for (const { status } of this.reviews.values()) counts[status] += 1
    return counts
  }

  summarize({ summary: { id, title } }: SeededTitle): ContentReviewListItem {
    const { status, revision, review_method, reviewed_at } = this.review(id)
    return { anime_id: id, title, status, revision, review_method, reviewed_at }
  }

  read(title: SeededTitle): ContentReviewResponse {
    // Tags are the genres followed by the title's own tags, but the list is empty when there is no
    // synopsis. The source date is made up from the id and moves with the clock: title 102 was
    // always updated 102 % 90 = 12 days ago.
    const { id, synopsis, tags, genres } = title.summary
    const { rationale, sources } = this.review(id)
    return {
      ...this.summarize(title),
      rationale,
      sources,
      metadata: {
        description: synopsis,
        tags: synopsis === null ? [] : [...genres, ...tags],
        genres,
        source_updated_at: new Date(this.world.now() - (id % 90) * day).toISOString(),
      },
    }
  }

  /** Hides the title from the site, or shows it again. */
  decide(
    { summary: { id } }: SeededTitle,
    { decision, revision, rationale, sources }: ContentReviewDecisionRequest,
  ): void {
    const current = this.review(id)
    // Keeps one administrator from overwriting another's decision unseen. If both read revision 1,
    // the first to save makes it 2, and the second gets a 409 and has to read again.
    if (revision !== current.revision) throw new ApiError(409, 'CONTENT_REVIEW_CHANGED')
    this.reviews.set(id, {
      status: decision,
      revision: revision + 1,
      review_method: 'administrator',
      reviewed_at: this.world.date().toISOString(),
      rationale,
      sources,
    })
    // Reached only after the revision check, so a refused decision leaves the catalog as it was.
    if (decision === 'restricted') catalog(this.world).hide(id)
    else catalog(this.world).show(id)
  }
}

/** Titles that are still airing wait for a review; older ones have passed the automatic screening. */
function initialReview({ id, status }: SeededTitle['summary'], now: number): Review {
  const undecided = { revision: 1, rationale: null, sources: [] }
  if (status === 'RELEASING' || status === 'NOT_YET_RELEASED') {
    return { ...undecided, status: 'pending', review_method: null, reviewed_at: null }
  }
  // Spreads the screening dates over 60 to 359 days ago by id, so they are the same for each fresh
  // world at a given time: title 102 was screened 60 + 102 = 162 days ago.
  return {
    ...undecided,
    status: 'allowed',
    review_method: 'metadata_screening',
    reviewed_at: new Date(now - (60 + (id % 300)) * day).toISOString(),
  }
}

export const contentReviews = stateSlice((world) => new ContentReviews(world))

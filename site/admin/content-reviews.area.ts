/*
 * Lets administrators list title reviews, open one and decide on it. Each handler checks the
 * caller's rights first, then works on the review state of the call's world, and looks titles up
 * with hidden ones included so that a restricted title can still be opened and restored. A
 * decision must carry the id of the administrator who sends it, and is answered with the review as
 * it stands afterwards.
 */
import {
  validateContentReview,
  validateContentReviewDecision,
  validateContentReviewList,
  validateContentReviewListQuery,
} from '@/shared/contracts/admin-content-review.contract'
import { ApiError, type Area, withNumbers } from '../api'
import { adminTitlePage } from '../catalog/admin-title-list'
import { catalog } from '../catalog/catalog'
import { requireAdministrator } from '../people/accounts'
import { contentReviews } from './content-reviews'

export const area: Area = (api) => {
  const search = {
    query: validateContentReviewListQuery,
    // Null means no filter by status. It comes first so that a status among the parameters
    // replaces it.
    readQuery: (parameters: URLSearchParams) => ({
      status: null,
      ...withNumbers('after_id', 'limit')(parameters),
    }),
    response: validateContentReviewList,
  }
  api.on('get', '/admin/content-reviews', search, (call) => {
    requireAdministrator(call)
    const reviews = contentReviews(call.world)
    const { status } = call.query
    const { titles, next } = adminTitlePage(
      call.world,
      call.query,
      ({ summary }) => status === null || reviews.review(summary.id).status === status,
    )
    // The counts cover all reviews, whatever the filter or page.
    return {
      items: titles.map((title) => reviews.summarize(title)),
      next_after_id: next,
      counts: reviews.counts(),
    }
  })

  const one = { response: validateContentReview }
  api.on('get', '/admin/content-reviews/:animeId', one, (call) => {
    requireAdministrator(call)
    const title = catalog(call.world).requireWithHidden(Number(call.params['animeId']))
    return contentReviews(call.world).read(title)
  })

  const decision = { ...one, body: validateContentReviewDecision }
  api.on('put', '/admin/content-reviews/:animeId', decision, (call) => {
    const viewer = requireAdministrator(call)
    // Catches a form filled in under one account and sent under another. It runs before the title
    // is looked up, so nothing has changed when it fails.
    if (call.body.actor_id !== viewer.profile.id) {
      throw new ApiError(403, 'CONTENT_REVIEW_OWNER_CHANGED')
    }
    const reviews = contentReviews(call.world)
    const title = catalog(call.world).requireWithHidden(Number(call.params['animeId']))
    reviews.decide(title, call.body)
    return reviews.read(title)
  })
}

import { type Static, Type } from 'typebox'
import { check } from './check'
import { largeCount, record } from './schemas'

/** A page of a list of people or of notifications. Left out, both are the server's to choose. */
export const SocialPaginationRequest = record({
  offset: Type.Optional(largeCount),
  limit: Type.Optional(Type.Integer({ minimum: 1, maximum: 100 })),
})
export type SocialPaginationRequest = Static<typeof SocialPaginationRequest>

export const validateSocialPaginationRequest = check(SocialPaginationRequest)

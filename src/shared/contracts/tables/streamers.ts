/** How a streamer rates a title. */
export const ratingRange = { ratingMin: 0, ratingMax: 10 } as const

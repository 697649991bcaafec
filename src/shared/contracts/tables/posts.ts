/** Lengths in code points. */
export const postLimits = {
  postMaxLength: 4096,
  commentMaxLength: 500,
  attachmentLimit: 4,
} as const

/** Pages of posts and of activity. */
export const feedPaging = { feedPageSize: 30, maxPageSize: 50 } as const

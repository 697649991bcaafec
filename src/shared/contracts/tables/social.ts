/** Lengths in code points. */
export const postLimits = {
  postMaxLength: 4096,
  commentMaxLength: 500,
  attachmentLimit: 4,
} as const

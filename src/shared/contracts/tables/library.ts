/**
 * Length of a custom list's name, entries per list and lists per user.
 */
export const customListLimits = {
  listNameMaxLength: 100,
  maxEntriesPerList: 1000,
  maxListsPerUser: 50,
} as const

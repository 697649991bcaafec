/**
 * UserSearchRequest takes its maximum query length from here; dropdownLimit is separate.
 */
export const searchLimits = { maxLength: 100, dropdownLimit: 5 } as const

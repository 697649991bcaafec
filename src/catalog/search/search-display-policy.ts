/** The maximum number of titles in search results. */
export const searchDisplayPolicy = { dropdownLimit: 6, compactSelectionLimit: 5 } as const

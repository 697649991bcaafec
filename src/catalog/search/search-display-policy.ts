/** How many titles a search lists at most. */
export const searchDisplayPolicy = { dropdownLimit: 6, compactSelectionLimit: 5 } as const

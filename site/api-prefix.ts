/**
 * Leading path that the other modules cut off before matching a path.
 */
export const apiPrefix = '/api/v1'

/** Where the API stands on the site's origin. */
export const apiPrefix = '/api/v1'

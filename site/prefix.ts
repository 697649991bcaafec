/** Where the API stands on the site's origin. */
export const prefix = '/api/v1'

/** Focal points are fractions of a picture's width and height. */
export const playerCatalogConfig = {
  posterX: 0.5,
  posterY: 0.5,
  bannerX: 0.5,
  bannerY: 0,
  maxAnimeId: 2147483647,
  pageSize: 50,
  searchMaxLength: 200,
  statuses: ['ready', 'unmapped', 'review', 'missing'],
} as const

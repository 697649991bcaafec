export const adminCatalogReviewConfig = {
  pageSize: 50,
  /** In the order in which the filter offers them. */
  statuses: ['ok', 'review', 'empty', 'no_catalog_id', 'disabled', 'provider_error'],
} as const

export const adminContentReviewPaging = { pageSize: 20 } as const
export const adminReportsPaging = { pageSize: 20 } as const
export const adminUsersPaging = { pageSize: 20 } as const

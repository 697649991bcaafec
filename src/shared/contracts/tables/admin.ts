export const adminCatalogReviewConfig = {
  pageSize: 50,
  /** In the order of the filter's options. */
  statuses: ['ok', 'review', 'empty', 'no_catalog_id', 'disabled', 'provider_error'],
} as const

export const adminContentReviewPaging = { pageSize: 20 } as const
export const adminReportsPaging = { pageSize: 20 } as const
export const adminUsersPaging = { pageSize: 20 } as const

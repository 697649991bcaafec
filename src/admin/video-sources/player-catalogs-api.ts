/*
 * Reads the audited player catalogues page by page, narrowed by provider, status and search text.
 * The conditions are validated first, then turned into an address, and the response is validated
 * before it is returned. The hook links the pages by passing each page's cursor to the next
 * request.
 */
import { apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import { adminKeys } from '@/shared/api/queries/query-keys'
import {
  isPlayerCatalogAuditPage,
  isPlayerCatalogAuditQuery,
  type PlayerCatalogAuditPageResponse,
  type PlayerCatalogAuditStatus,
  type VideoCatalogProvider,
} from '@/shared/contracts/admin-video-sources.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { adminCatalogReviewConfig } from '@/shared/contracts/tables/admin'
import { requireAdminResponse, useAdminPages } from '../admin-queries'

/** An empty string means any. */
export interface PlayerCatalogFilter {
  provider: VideoCatalogProvider | ''
  status: PlayerCatalogAuditStatus | ''
  q: string
}

export async function fetchAdminPlayerCatalogs(
  { provider, status, q }: PlayerCatalogFilter,
  afterId: number,
  signal: AbortSignal,
): Promise<PlayerCatalogAuditPageResponse> {
  const { pageSize: limit } = adminCatalogReviewConfig
  // Validation sees an unset provider or status as null, while an empty search text stays an empty
  // string.
  requireValid(
    { after_id: afterId, limit, provider: provider || null, status: status || null, q },
    isPlayerCatalogAuditQuery,
    'Некорректные условия поиска видеокаталогов',
  )
  const query = new URLSearchParams({ after_id: String(afterId), limit: String(limit) })
  // Unset filters are left out of the address altogether: with none set, only after_id and limit
  // are sent.
  for (const [name, value] of Object.entries({ provider, status, q })) {
    if (value) query.append(name, value)
  }
  const response = await apiClient.get(`/admin/player-catalogs?${query}`, withoutCache({ signal }))
  return requireAdminResponse(response, isPlayerCatalogAuditPage)
}

export function useAdminPlayerCatalogs(filter: PlayerCatalogFilter) {
  return useAdminPages((viewer) => ({
    queryKey: adminKeys.playerCatalogs(filter, viewer),
    fetchAfter: (afterId, signal) => fetchAdminPlayerCatalogs(filter, afterId, signal),
    // The next request continues after this ID; the response may also hold null here instead of a
    // number.
    nextCursor: ({ next_after_id }) => next_after_id,
  }))
}

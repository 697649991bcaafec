/*
 * Loads one page of accounts, optionally narrowed by a search text. The hook passes its page and
 * search both to the query key and to the fetch, and the fetch checks the conditions before the
 * request and the response after it.
 */
import { apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import { adminKeys } from '@/shared/api/queries/query-keys'
import {
  type AdminUserListRequest,
  type AdminUserListResponse,
  validateAdminUserList,
  validateAdminUserListRequest,
} from '@/shared/contracts/admin-users.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { adminUsersPaging } from '@/shared/contracts/tables/admin'
import { requireAdminResponse, useAdminQuery } from '../admin-queries'

export async function fetchAdminUsers(
  page: number,
  pageSize: number,
  search: string | null,
  signal: AbortSignal,
): Promise<AdminUserListResponse> {
  const request: AdminUserListRequest = { page, per_page: pageSize, search }
  requireValid(request, validateAdminUserListRequest, 'Некорректные условия поиска пользователей')
  // URLSearchParams escapes the text, so a search for "a&b" is sent as search=a%26b and doesn't
  // start another parameter.
  const query = new URLSearchParams({ page: String(page), per_page: String(pageSize) })
  // An empty text is left out like null, so clearing the search box asks for the full list.
  if (search) query.set('search', search)
  const response = await apiClient.get(`/admin/users?${query}`, withoutCache({ signal }))
  return requireAdminResponse(response, validateAdminUserList)
}

export function useAdminUsers(page: number, search: string) {
  // Everything that changes the response has to be in the key as well, or one search could show
  // the cached rows of another.
  const { pageSize } = adminUsersPaging
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.users(page, pageSize, search, viewer),
    queryFn: ({ signal }) => fetchAdminUsers(page, pageSize, search, signal),
  }))
}

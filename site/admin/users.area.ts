/*
 * Gives administrators a searchable, paged list of accounts. The search runs over all
 * registrations, and the page is cut from its matches, so the total counts every match. Activity
 * data is dropped: only the account part goes out.
 */
import {
  validateAdminUserList,
  validateAdminUserListRequest,
} from '@/shared/contracts/admin-users.contract'
import { type Area, withNumbers } from '../api'
import { requireAdministrator } from '../people/accounts'
import { findRegistrations } from './users'

export const area: Area = (api) => {
  const listRoute = {
    query: validateAdminUserListRequest,
    readQuery: (parameters: URLSearchParams) => ({
      search: null,
      ...withNumbers('page', 'per_page')(parameters),
    }),
    response: validateAdminUserList,
  }
  api.on('get', '/admin/users', listRoute, (call) => {
    requireAdministrator(call)
    const { page, per_page, search } = call.query
    const matches = findRegistrations(call.world, search ?? '')
    // Pages count from 1: page 3 with 20 per page starts at index 40. A start past the end gives
    // an empty page with the right total.
    const start = (page - 1) * per_page
    return {
      items: matches.slice(start, start + per_page).map(({ account }) => account),
      total: matches.length,
    }
  })
}

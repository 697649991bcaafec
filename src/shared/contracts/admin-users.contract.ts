/*
 * Defines the schemas, types and checks for searching users in numbered pages, with the accounts
 * linked to each user.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { AuthProviderKind } from './profiles.contract'
import { count, dateTime, nullable, positiveInteger, record, uuid } from './schemas'

/**
 * Unlike optional fields, `search` is part of the request even when there is nothing to search
 * for, and is then null.
 */
export const AdminUserListRequest = record({
  page: positiveInteger,
  per_page: Type.Integer({ minimum: 1, maximum: 100 }),
  search: nullable(Type.String()),
})
export type AdminUserListRequest = Static<typeof AdminUserListRequest>

/**
 * Username, name and email may be null, but `avatar` is a string for every user. `linked_accounts`
 * may be empty.
 */
export const AdminUserResponse = record({
  id: uuid,
  username: nullable(Type.String()),
  name: nullable(Type.String()),
  avatar: Type.String(),
  email: nullable(Type.String()),
  is_admin: Type.Boolean(),
  created_at: dateTime,
  linked_accounts: Type.Array(record({ provider: AuthProviderKind, provider_id: Type.String() })),
})
export type AdminUserResponse = Static<typeof AdminUserResponse>

export const AdminUserListResponse = record({
  items: Type.Array(AdminUserResponse),
  /** The number of results on all pages. */
  total: count,
})
export type AdminUserListResponse = Static<typeof AdminUserListResponse>

export const validateAdminUserListRequest = check(AdminUserListRequest)
export const validateAdminUserList = check(AdminUserListResponse)

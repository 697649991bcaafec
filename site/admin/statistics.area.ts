/*
 * Serves three read-only reports to administrators: who is online, site totals and retention. Each
 * is computed anew from the world on request, and nothing is stored here. The rights check comes
 * first, so other callers never trigger the counting.
 */
import {
  validateAdminPresence,
  validateAdminStats,
  validateRetentionReport,
} from '@/shared/contracts/admin-statistics.contract'
import type { Area } from '../api'
import { requireAdministrator } from '../people/accounts'
import { presence, retention, siteStats } from './statistics'

export const area: Area = (api) => {
  api.on('get', '/admin/presence', { response: validateAdminPresence }, (call) => {
    requireAdministrator(call)
    return presence(call.world)
  })
  api.on('get', '/admin/stats', { response: validateAdminStats }, (call) => {
    requireAdministrator(call)
    return siteStats(call.world)
  })
  api.on('get', '/admin/retention', { response: validateRetentionReport }, (call) => {
    requireAdministrator(call)
    return retention(call.world)
  })
}

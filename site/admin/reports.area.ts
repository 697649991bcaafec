/*
 * Lets administrators read and dismiss reports, and remove the messages themselves. Dismissing
 * only filters the stored reports, while removing a message goes through the message store and
 * then tells connected clients to refresh. The message routes leave reports alone, because the
 * report list skips those whose message can't be found.
 */
import {
  validateAdminReportList,
  validateAdminReportListRequest,
} from '@/shared/contracts/admin-reports.contract'
import { type Area, withNumbers } from '../api'
import { requireAdministrator } from '../people/accounts'
import { sendRealtimeEvent } from '../people/realtime'
import { requireNamedAccount } from '../people/social-graph'
import { broadcastChatChange } from '../social/bot-replies'
import { messages } from '../social/messages'
import { reports } from './reports'

export const area: Area = (api) => {
  const { world } = api

  const list = {
    query: validateAdminReportListRequest,
    readQuery: withNumbers('page', 'per_page'),
    response: validateAdminReportList,
  }
  api.on('get', '/admin/reports', list, (call) => {
    requireAdministrator(call)
    const { page = 1, per_page = 20 } = call.query
    return reports(world).page(page, per_page)
  })

  api.on('delete', '/admin/reports', {}, (call) => {
    requireAdministrator(call)
    // Without a condition, `clear` drops every report.
    reports(world).clear()
  })

  api.on('delete', '/admin/reports/:id', {}, (call) => {
    requireAdministrator(call)
    // An unknown id matches nothing, so deleting the same report twice succeeds both times.
    reports(world).clear(({ id }) => id === call.params['id'])
  })

  api.on('delete', '/admin/reports/reporter/:username', {}, (call) => {
    requireAdministrator(call)
    // Reports store the reporter's user id, so the username in the path is resolved to an account
    // first.
    const reporter = requireNamedAccount(call).profile.id
    reports(world).clear((report) => report.reporter === reporter)
  })

  api.on('delete', '/admin/messages/global/:id', {}, (call) => {
    const administrator = requireAdministrator(call).profile.id
    messages(world).moderate(administrator, 'global', call.params['id'] ?? '')
    broadcastChatChange(world)
  })

  api.on('delete', '/admin/messages/direct/:id', {}, (call) => {
    const administrator = requireAdministrator(call).profile.id
    // Moderating a direct message returns the people to notify, so the event goes to them alone
    // and not to the whole chat.
    const people = messages(world).moderate(administrator, 'direct', call.params['id'] ?? '')
    for (const person of people) sendRealtimeEvent(world, person, 'direct_messages_changed')
  })
}

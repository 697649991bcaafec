/*
 * Describes each moderation action as plain data: the question to ask, the request to send and the
 * message for success. A card or the tab builds an action, the tab stores it, and the dialog runs
 * its `send`. Building one sends nothing.
 */
import type { ApiRequestOptions } from '@/shared/api/http/api-client'
import type { ReportedMessageType } from '@/shared/contracts/admin-reports.contract'
import {
  clearAdminReport,
  clearAdminReports,
  clearReporterReports,
  deleteAdminDirectMessage,
  deleteAdminGlobalMessage,
} from './admin-reports-api'

/** A moderation action: its confirmation dialog, its request and the toast after it. */
export interface ReportAction {
  /**
   * Tells actions apart when they run. The word before the value keeps a report and a message with
   * equal ids distinct: `report 7` and `direct message 7`.
   */
  id: string
  title: string
  description: string
  confirmLabel: string
  confirmVariant?: 'destructive'
  /**
   * The options come from the mutation at the time of sending; the target is already bound in the
   * closure.
   */
  send: (options: ApiRequestOptions) => Promise<void>
  outcome: string
}

/**
 * A constant, because it needs no target; `clearAdminReports` already has the signature of `send`.
 */
export const clearAll: ReportAction = {
  id: 'all',
  title: 'Удалить все жалобы?',
  description: 'Все жалобы будут безвозвратно удалены. Сами сообщения останутся.',
  confirmLabel: 'Удалить',
  send: clearAdminReports,
  outcome: 'Все жалобы удалены',
}

export const clearOne = (reportId: string): ReportAction => ({
  id: `report ${reportId}`,
  title: 'Отклонить эту жалобу?',
  description: 'Будет удалена только выбранная жалоба. Сообщение и остальные жалобы останутся.',
  confirmLabel: 'Отклонить',
  send: (options) => clearAdminReport(reportId, options),
  outcome: 'Жалоба отклонена',
})

/**
 * Needs a real username, so the card offers this action only when the report has one.
 */
export const clearByReporter = (username: string): ReportAction => ({
  id: `reporter ${username}`,
  title: 'Отклонить все жалобы от заявителя?',
  description: `Заявитель: @${username}. Все жалобы выбранного пользователя будут удалены. Сообщения останутся.`,
  confirmLabel: 'Удалить',
  send: (options) => clearReporterReports(username, options),
  outcome: 'Жалобы от заявителя отклонены',
})

/**
 * The type chooses the endpoint. Whatever is not 'global' goes to the direct one, so a new message
 * type would need its own branch here.
 */
export const deleteMessage = (messageId: string, type: ReportedMessageType): ReportAction => ({
  id: `${type} message ${messageId}`,
  title: 'Удалить сообщение?',
  description: 'Сообщение будет безвозвратно удалено. Связанные жалобы тоже удалятся.',
  confirmLabel: 'Удалить',
  confirmVariant: 'destructive',
  send: (options) =>
    type === 'global'
      ? deleteAdminGlobalMessage(messageId, options)
      : deleteAdminDirectMessage(messageId, options),
  outcome: 'Сообщение удалено',
})

import type { ApiRequestOptions } from '@/shared/api/client'
import { adminKeys, messageKeys } from '@/shared/api/query-keys'
import type { ReportedMessageType } from '@/shared/contracts/admin-reports.contract'
import { toast } from '@/shared/ui/toast'
import { useAdminAccess } from '../use-admin-access'
import { useAdminMutation } from '../use-admin-mutation'
import {
  clearAdminReport,
  clearAdminReports,
  clearReporterReports,
  deleteAdminDirectMessage,
  deleteAdminGlobalMessage,
} from './admin-reports-api'

/** What an administrator is about to do, once they have confirmed it. */
export type ReportAction =
  | { type: 'clear-all' }
  | { type: 'clear-report'; reportId: string }
  | { type: 'clear-reporter'; username: string }
  | { type: 'delete-message'; messageId: string; messageType: ReportedMessageType }

/** The commands of the section. Each belongs to the action that is being confirmed. */
export function useReportActions(action: ReportAction | null) {
  const { viewer } = useAdminAccess()
  const mutation = useAdminMutation(
    ['reports', JSON.stringify(action)],
    [adminKeys.viewer(viewer), messageKeys.all],
  )
  const carryOut = (
    deletion: (options: ApiRequestOptions) => Promise<void>,
    outcome: string,
    done: () => void,
  ) =>
    mutation.run(deletion, () => {
      toast.success(outcome)
      done()
    })
  return {
    ...mutation,
    clearAll: (done: () => void) => carryOut(clearAdminReports, 'Все жалобы удалены', done),
    clearOne: (reportId: string, done: () => void) =>
      carryOut((options) => clearAdminReport(reportId, options), 'Жалоба отклонена', done),
    clearByReporter: (username: string, done: () => void) =>
      carryOut(
        (options) => clearReporterReports(username, options),
        'Жалобы от заявителя отклонены',
        done,
      ),
    deleteGlobal: (messageId: string, done: () => void) =>
      carryOut(
        (options) => deleteAdminGlobalMessage(messageId, options),
        'Сообщение удалено',
        done,
      ),
    deleteDirect: (messageId: string, done: () => void) =>
      carryOut(
        (options) => deleteAdminDirectMessage(messageId, options),
        'Сообщение удалено',
        done,
      ),
  }
}

export type ReportActions = ReturnType<typeof useReportActions>

import type { ApiRequestOptions } from '@/shared/api/client'
import { adminKeys, messageKeys } from '@/shared/api/query-keys'
import type { ReportedMessageType } from '@/shared/contracts/admin-reports.contract'
import type { ButtonVariant } from '@/shared/ui/button'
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

interface ReportActionText {
  title: string
  description: string
  buttonLabel: string
  variant: Extract<ButtonVariant, 'default' | 'destructive'>
}

export const reportActionTexts: Record<ReportAction['type'], ReportActionText> = {
  'clear-all': {
    title: 'Удалить все жалобы?',
    description: 'Все жалобы будут безвозвратно удалены. Сами сообщения останутся.',
    buttonLabel: 'Удалить',
    variant: 'default',
  },
  'clear-report': {
    title: 'Отклонить эту жалобу?',
    description: 'Будет удалена только выбранная жалоба. Сообщение и остальные жалобы останутся.',
    buttonLabel: 'Отклонить',
    variant: 'default',
  },
  'clear-reporter': {
    title: 'Отклонить все жалобы от заявителя?',
    description: 'Все жалобы выбранного пользователя будут удалены. Сообщения останутся.',
    buttonLabel: 'Удалить',
    variant: 'default',
  },
  'delete-message': {
    title: 'Удалить сообщение?',
    description: 'Сообщение будет безвозвратно удалено. Связанные жалобы тоже удалятся.',
    buttonLabel: 'Удалить',
    variant: 'destructive',
  },
}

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

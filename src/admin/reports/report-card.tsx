/*
 * Shows one report: the reported message with its sender, who reported it and when, and the
 * actions available. The buttons send nothing themselves; they build an action and hand it to
 * `onAct`. Which buttons appear depends on the reporter's username and on who is signed in. A
 * placeholder for loading is kept beside the card, so that both use the same outer markup.
 */
import { CircleUser, UserX } from 'lucide-react'
import { useId } from 'react'
import type {
  AdminReportResponse,
  ReportedMessageType,
} from '@/shared/contracts/admin-reports.contract'
import { displayNameOf } from '@/shared/identity/display-name'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'
import { Button } from '@/shared/ui/controls/button'
import { shortDateTime } from '../components/short-date-time'
import { clearByReporter, clearOne, deleteMessage, type ReportAction } from './report-actions'

/**
 * Typed by the message type, so a new type doesn't compile until it has a label.
 */
const messageTypeLabels: Record<ReportedMessageType, string> = {
  global: 'общий чат',
  direct: 'личное сообщение',
}

interface ReportCardProps {
  report: AdminReportResponse
  /** Null for guests. */
  currentUserId: string | null
  /**
   * Receives the prepared action; the request waits for the confirmation.
   */
  onAct: (action: ReportAction) => void
}

export function ReportCard({ report, currentUserId, onAct }: ReportCardProps) {
  // Taking `reporter_username` into a constant lets TypeScript keep the null check inside the
  // click handler; a property read from `report` there would count as nullable again.
  const { message_id, message_type, reporter_username } = report
  // An element id, unrelated to `message_id`. It links the group of buttons to the message text,
  // so a screen reader can tell which message they concern.
  const messageId = useId()
  // Administrators delete their own messages in the chat.
  const mayDelete = currentUserId !== null && currentUserId !== report.message_sender_id
  return (
    <li className="report">
      <ReportedMessage report={report} id={messageId} />
      <Reporter report={report} />
      <fieldset aria-describedby={messageId}>
        <Button variant="outline" size="sm" onClick={() => onAct(clearOne(report.id))}>
          Отклонить жалобу
        </Button>
        {reporter_username && (
          <Button
            variant="outline"
            size="sm"
            onClick={() => onAct(clearByReporter(reporter_username))}
          >
            <UserX className="icon" />
            Отклонить все от заявителя
          </Button>
        )}
        {mayDelete && (
          <Button
            variant="outline"
            size="sm"
            className="text-destructive"
            onClick={() => onAct(deleteMessage(message_id, message_type))}
          >
            Удалить сообщение
          </Button>
        )}
      </fieldset>
    </li>
  )
}

/**
 * The handle is left out when the sender has no username, while the name from `displayNameOf` is
 * always rendered. `dir="auto"` lets the message's own text set its direction, so right-to-left
 * messages read properly in the Russian interface.
 */
function ReportedMessage({ report, id }: { report: AdminReportResponse; id: string }) {
  const { message_sender_name, message_sender_username: username } = report
  const name = displayNameOf({ name: message_sender_name, username })
  return (
    <div className="report-person">
      <UserAvatar avatar={report.message_sender_avatar} name={name} />
      <p>
        <b className="type-card">
          <UserName>{name}</UserName>
        </b>
        {username && <span className="type-meta">@{username}</span>}
        <span className="chip">{messageTypeLabels[report.message_type]}</span>
      </p>
      <p id={id} className="report-message" dir="auto">
        {report.message_body}
      </p>
    </div>
  )
}

function Reporter({ report }: { report: AdminReportResponse }) {
  const { reporter_name, reporter_username: username, created_at } = report
  const name = displayNameOf({ name: reporter_name, username })
  return (
    <div className="report-person">
      <UserAvatar avatar={report.reporter_avatar} name={name} />
      <p className="type-meta">
        <CircleUser className="icon icon-xs" />
        Заявитель
      </p>
      <p className="wrap-anywhere">{username ? `@${username}` : <UserName>{name}</UserName>}</p>
      <time className="type-meta num" dateTime={created_at}>
        {shortDateTime.format(new Date(created_at))}
      </time>
    </div>
  )
}

/**
 * The minimum heights reserve room for a card at both layouts, so the page shifts less when the
 * reports arrive.
 */
export function ReportCardSkeleton() {
  return (
    <li className="report min-h-84 lg:min-h-41">
      <div className="report-person">
        <i className="bone size-10 rounded-full" />
        <i className="bone my-0.5 h-4 w-32" />
        <i className="bone h-4 w-full" />
      </div>
    </li>
  )
}

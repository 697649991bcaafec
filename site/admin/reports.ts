/*
 * Stores who reported which message and joins that with messages and accounts when a page is read.
 * Only ids are kept, so names, avatars and message text are as current as their own stores. A
 * report that can no longer be joined stays stored but is left out of both the items and the
 * total.
 */
import type {
  AdminReportListResponse,
  AdminReportResponse,
  ReportedMessageType,
} from '@/shared/contracts/admin-reports.contract'
import { accounts } from '../people/accounts'
import { seedReports } from '../seed/admin/reports'
import { messages } from '../social/messages'
import { stateSlice, type World } from '../state-and-clock'

export interface Report {
  id: string
  /** User id. */
  reporter: string
  type: ReportedMessageType
  messageId: string
  created_at: string
}

/** Reported messages, newest first. A report disappears with its message. */
class Reports {
  /**
   * Kept newest first: `add` puts new reports at the front, and `clear` preserves the order.
   */
  private all: Report[]
  private readonly world: World

  constructor(world: World) {
    this.world = world
    this.all = seedReports((type) => messages(world).all(type))
  }

  page(page: number, size: number): AdminReportListResponse {
    // `flatMap` drops the empty arrays that stand for unreadable reports. This has to happen
    // before slicing, or pages would come out short and the total too high. Pages count from 1:
    // page 2 of size 20 takes indexes 20 to 39.
    const open = this.all.flatMap((report) => this.read(report) ?? [])
    return { items: open.slice((page - 1) * size, page * size), total: open.length }
  }

  /** Reporting the same message twice changes nothing. */
  add(reporter: string, messageId: string): void {
    // Another user may still report the same message, as both ids have to match.
    if (this.all.some((one) => one.reporter === reporter && one.messageId === messageId)) return
    const created_at = this.world.date().toISOString()
    this.all.unshift({ id: crypto.randomUUID(), reporter, type: 'global', messageId, created_at })
  }

  clear(matches: (report: Report) => boolean = () => true): void {
    this.all = this.all.filter((report) => !matches(report))
  }

  /**
   * Undefined when the message, its writer or the reporter is gone, since the response needs
   * fields from all three.
   */
  private read(report: Report): AdminReportResponse | undefined {
    const { id, reporter, type, messageId, created_at } = report
    const message = messages(this.world)
      .all(type)
      .find((known) => known.id === messageId)
    const from = accounts(this.world).all.get(reporter)?.profile
    const writer = accounts(this.world).all.get(message?.from ?? '')?.profile
    if (!message || !from || !writer) return undefined
    return {
      id,
      reporter_id: from.id,
      reporter_username: from.username,
      reporter_name: from.name,
      reporter_avatar: from.avatar,
      message_id: messageId,
      message_type: type,
      message_body: message.body,
      message_sender_id: writer.id,
      message_sender_username: writer.username,
      message_sender_name: writer.name,
      message_sender_avatar: writer.avatar,
      created_at,
    }
  }
}

export const reports = stateSlice((world) => new Reports(world))

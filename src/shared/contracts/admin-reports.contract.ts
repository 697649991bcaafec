/*
 * Defines the schemas, types and checks for listing reported chat messages in numbered pages. A
 * report carries the message's text and the names and avatars of reporter and sender beside their
 * ids.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { count, dateTime, nullable, oneOf, positiveInteger, record, uuid } from './schemas'

const text = nullable(Type.String())

/**
 * Both fields may be left out, and the schema names no default, so the code that handles the
 * request has to choose one. A `per_page` of 0 or 101 is refused.
 */
export const AdminReportListRequest = record({
  page: Type.Optional(positiveInteger),
  per_page: Type.Optional(Type.Integer({ minimum: 1, maximum: 100 })),
})
export type AdminReportListRequest = Static<typeof AdminReportListRequest>

/** The chat that the reported message belongs to. */
export const ReportedMessageType = oneOf(['global', 'direct'])
export type ReportedMessageType = Static<typeof ReportedMessageType>

/**
 * The ids and the message body can't be null, but usernames, names and avatars can, so a person
 * may be known by id alone.
 */
export const AdminReportResponse = record({
  id: uuid,
  reporter_id: uuid,
  reporter_username: text,
  reporter_name: text,
  reporter_avatar: text,
  message_id: uuid,
  message_type: ReportedMessageType,
  message_body: Type.String(),
  message_sender_id: uuid,
  message_sender_username: text,
  message_sender_name: text,
  message_sender_avatar: text,
  created_at: dateTime,
})
export type AdminReportResponse = Static<typeof AdminReportResponse>

export const AdminReportListResponse = record({
  items: Type.Array(AdminReportResponse),
  /** The number of reports on all pages. */
  total: count,
})
export type AdminReportListResponse = Static<typeof AdminReportListResponse>

export const validateAdminReportListRequest = check(AdminReportListRequest)
export const validateAdminReportList = check(AdminReportListResponse)

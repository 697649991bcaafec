interface SentMessage {
  sender_id: string
}

/** Whether a message begins or ends a group of messages by the same sender. The neighbours belong to the same day. */
export function messageGroupFlags(
  previous: SentMessage | undefined,
  { sender_id }: SentMessage,
  next: SentMessage | undefined,
) {
  return {
    isFirstInGroup: previous?.sender_id !== sender_id,
    isLastInGroup: next?.sender_id !== sender_id,
  }
}

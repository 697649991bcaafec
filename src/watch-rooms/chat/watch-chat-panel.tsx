/*
 * Joins the message list and the text field, and owns the one state they share: the text of the
 * last sending problem. The field reports a failed send, or null after a successful one, and a
 * failed retry from the list writes to the same place, so a newer problem replaces the older.
 */
import { useState } from 'react'
import type { WatchParticipantPayload } from '@/shared/contracts/watch-rooms.contract'
import type { useWatchRoomChat } from './use-watch-room-chat'
import { WatchChatComposer } from './watch-chat-composer'
import { WatchChatList } from './watch-chat-list'
import './watch-chat.css'

export interface WatchChatProps {
  /**
   * Taken from the hook's result, so a change there is type-checked in the components that pick
   * from these props.
   */
  chat: ReturnType<typeof useWatchRoomChat>
  isConnected: boolean
  participants: readonly WatchParticipantPayload[]
  currentUsername: string | null
}

/** The messages and the text field of a room's chat. */
export function WatchChatPanel(props: WatchChatProps) {
  const { chat, isConnected, participants, currentUsername } = props
  /** Why the last message wasn't sent. */
  const [problem, setProblem] = useState<string | null>(null)

  function retry(messageId: string): void {
    if (chat.retryMessage(messageId)) return
    setProblem('Дождитесь подключения к комнате и повторите отправку.')
  }
  return (
    <>
      <WatchChatList chat={chat} currentUsername={currentUsername} onRetryMessage={retry} />
      <div className="chat-foot">
        <WatchChatComposer
          chat={chat}
          isConnected={isConnected}
          participants={participants}
          onProblem={setProblem}
        />
        {problem !== null && (
          <p role="alert" className="error mt-2 px-4">
            {problem}
          </p>
        )}
      </div>
    </>
  )
}

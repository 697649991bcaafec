import { useQuery } from '@tanstack/react-query'
import { LoaderCircle } from 'lucide-react'
import { messageKeys } from '@/shared/api/query-keys'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { RetryAlert } from '@/shared/ui/retry-alert'
import type { QuickChatSelection } from './quick-chat'

/** The script of one kind of chat; it comes when such a chat is first opened. */
async function loadChatModule(type: QuickChatSelection['type']) {
  if (type === 'global') {
    return { type, Component: (await import('../global-chat/global-chat')).GlobalChat }
  }
  return { type, Component: (await import('./floating-direct-chat')).FloatingDirectChat }
}

interface FloatingChatModuleProps {
  chat: QuickChatSelection
  currentUser: AccountProfileResponse
}

export function FloatingChatModule({ chat, currentUser }: FloatingChatModuleProps) {
  const module = useQuery({
    queryKey: messageKeys.chatModule(chat.type),
    queryFn: () => loadChatModule(chat.type),
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    refetchOnReconnect: false,
  })
  if (module.isError) {
    return (
      <div className="p-3">
        <RetryAlert message="Не удалось загрузить чат" onRetry={() => void module.refetch()} />
      </div>
    )
  }
  if (!module.data) {
    return (
      <p role="status" className="type-meta m-auto flex items-center gap-2">
        <LoaderCircle className="icon icon-sm spin" />
        Загружаем чат…
      </p>
    )
  }
  const { data } = module
  if (chat.type === 'global' && data.type === 'global') {
    return <data.Component currentUser={currentUser} />
  }
  if (chat.type === 'direct' && data.type === 'direct') {
    return <data.Component currentUser={currentUser} username={chat.username} />
  }
  throw new TypeError('Chat module does not match its selection')
}

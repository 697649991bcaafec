/*
 * Loads the code of the selected chat on demand and renders it once it is there.
 * FloatingChatModule maps the selection to one of two on-demand modules, and LazyChat takes the
 * load through the states loading, failed and retrying. A failure shows an alert, which the retry
 * button or onReconnectOrReturn replaces with another attempt.
 */
import { LoaderCircle } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { onReconnectOrReturn } from '@/shared/api/http/on-reconnect'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { needsReload } from '@/shared/ui/on-demand/load-script'
import { type OnDemand, onDemand, useOnDemand } from '@/shared/ui/on-demand/on-demand'
import type { QuickChatSelection } from './quick-chat'

/**
 * Both handles are created once at module level, so every render passes the same ones to LazyChat.
 */
const globalChat = onDemand(() => import('../global-chat/global-chat'))
const directChat = onDemand(() => import('./floating-direct-chat'))

interface FloatingChatModuleProps {
  chat: QuickChatSelection
  currentUser: AccountProfileResponse
}

/** The open chat, lazily loaded. */
export function FloatingChatModule({ chat, currentUser }: FloatingChatModuleProps) {
  if (chat.type === 'global') {
    return (
      <LazyChat code={globalChat}>
        {({ GlobalChat }) => <GlobalChat currentUser={currentUser} />}
      </LazyChat>
    )
  }
  return (
    <LazyChat code={directChat}>
      {({ FloatingDirectChat }) => (
        <FloatingDirectChat currentUser={currentUser} username={chat.username} />
      )}
    </LazyChat>
  )
}

interface LazyChatProps<Module> {
  code: OnDemand<Module>
  children: (module: Module) => ReactNode
}

function LazyChat<Module>({ code, children }: LazyChatProps<Module>) {
  // 'loading' and 'retrying' look the same to the viewer and differ only in how an error ends.
  // Only the button sets 'retrying', so the page can reload after an explicit click but not after
  // a first or automatic attempt.
  const [state, setState] = useState<'loading' | 'failed' | 'retrying'>('loading')
  const hasFailed = state === 'failed'
  const loaded = useOnDemand(code, !hasFailed, (error) => {
    // The scripts are gone after a release, and the site is reachable: a reload gets the new ones. Drafts survive it.
    if (state === 'retrying' && needsReload(error)) location.reload()
    else setState('failed')
  })
  // Subscribes only while failed. The value of onReconnectOrReturn goes to React as the effect's
  // cleanup, so the subscription ends when the state changes or the chat is closed.
  useEffect(
    () => (hasFailed ? onReconnectOrReturn(() => setState('loading')) : undefined),
    [hasFailed],
  )
  if (loaded) return children(loaded)
  if (hasFailed) {
    return (
      <div className="p-3">
        <RetryAlert message="Не удалось загрузить чат" onRetry={() => setState('retrying')} />
      </div>
    )
  }
  return (
    <p role="status" className="type-meta m-auto flex items-center gap-2">
      <LoaderCircle className="icon icon-sm spin" />
      Загружаем чат…
    </p>
  )
}

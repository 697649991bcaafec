import { ArrowLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/shared/ui/button'
import { ChatIdentity, type ChatIdentityProps } from '../conversations/chat-identity'

interface ChatPaneHeaderProps extends ChatIdentityProps {
  onBack?: (() => void) | undefined
  actions?: ReactNode
}

export function ChatPaneHeader({ onBack, actions, ...identity }: ChatPaneHeaderProps) {
  return (
    <header className="chat-head">
      {onBack && (
        <Button
          variant="ghost"
          size="icon"
          className="-ml-2 md:hidden"
          aria-label="Вернуться к сообщениям"
          onClick={onBack}
        >
          <ArrowLeft className="icon" />
        </Button>
      )}
      <ChatIdentity {...identity} />
      {actions && <div className="ml-auto">{actions}</div>}
    </header>
  )
}

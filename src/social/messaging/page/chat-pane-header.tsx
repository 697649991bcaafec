/*
 * Renders the bar above a chat: an optional back button, the title and, pushed to the right edge,
 * optional actions. Props other than onBack and actions pass straight through to ChatHeaderTitle,
 * so the caller decides whose identity is shown.
 */
import { ArrowLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { useMediaQuery } from '@/shared/ui/hooks/use-media-query'
import { ChatHeaderTitle, type ChatHeaderTitleProps } from '../chat/chat-header-title'

interface ChatPaneHeaderProps extends ChatHeaderTitleProps {
  /**
   * Without it no back button is rendered; with it the button is still hidden by CSS from the md
   * breakpoint up.
   */
  onBack?: (() => void) | undefined
  actions?: ReactNode
}

export function ChatPaneHeader({ onBack, actions, ...identity }: ChatPaneHeaderProps) {
  // On phones the chat fills the page without the list and its h1.
  const isBesideList = useMediaQuery('(min-width: 48rem)')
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
      <ChatHeaderTitle {...identity} headingLevel={isBesideList ? 'h2' : 'h1'} />
      {actions && <div className="ml-auto">{actions}</div>}
    </header>
  )
}

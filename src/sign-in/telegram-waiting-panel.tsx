/*
 * Guides the visitor through confirming the sign-in in Telegram. The panel has no state and
 * doesn't detect the confirmation: the login page replaces it when the exchange starts or the
 * state no longer has a deep link.
 */
import { Button } from '@/shared/ui/controls/button'
import { TelegramIcon } from '@/shared/ui/icons/brand-icons'

interface TelegramWaitingPanelProps {
  deepLink: string
  onCancel: () => void
}

export function TelegramWaitingPanel({ deepLink, onCancel }: TelegramWaitingPanelProps) {
  // The link opens a new tab, so the login page, which runs `useTelegramLogin`, stays open.
  return (
    <div className="panel">
      <header>
        <TelegramIcon className="icon mb-2 size-9" />
        <h1 className="type-title">Ожидаем подтверждения</h1>
        <p>Откройте Telegram и нажмите Start</p>
      </header>
      <ol className="steps">
        <li>Откройте Telegram по ссылке ниже</li>
        <li>Нажмите кнопку «Start» в боте</li>
        <li>Вернитесь в ту же вкладку Vantik</li>
      </ol>
      <Button asChild size="lg" className="mt-2">
        <a href={deepLink} target="_blank" rel="noopener noreferrer">
          <TelegramIcon className="icon" />
          Открыть Telegram
        </a>
      </Button>
      <Button variant="ghost" onClick={onCancel}>
        Отменить
      </Button>
    </div>
  )
}

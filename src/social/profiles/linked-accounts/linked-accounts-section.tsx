import { Unlink, X } from 'lucide-react'
import type { ReactNode } from 'react'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { Button, PlainButton } from '@/shared/ui/controls/button'
import { StableWidthLabel } from '@/shared/ui/controls/stable-width-label'
import { TelegramIcon } from '@/shared/ui/icons/brand-icons'
import { GoogleIcon } from '@/shared/ui/icons/google-icon'
import { SettingLabel, type SettingLabelProps } from '../editor/setting-label'
import { authProviderLabels, type useAccountLinking } from './use-account-linking'

const providers = [
  { provider: 'google', icon: <GoogleIcon className="icon" />, account: 'provider_email' },
  { provider: 'telegram', icon: <TelegramIcon className="icon" />, account: 'provider_name' },
] as const

interface LinkedAccountsSectionProps {
  user: AccountProfileResponse
  linking: ReturnType<typeof useAccountLinking>
  disabled: boolean
}

/** The sign-in providers, linked or not. */
export function LinkedAccountsSection({ user, linking, disabled }: LinkedAccountsSectionProps) {
  const { telegramState, unlinking } = linking
  const isLast = user.linked_accounts.length === 1
  return (
    <section>
      <h3 className="type-title mt-6 mb-1">Способы входа</h3>
      {providers.map(({ provider, icon, account }) => {
        const title = authProviderLabels[provider]
        const linked = user.linked_accounts.find((one) => one.provider === provider)
        if (linked) {
          return (
            <SettingRow
              key={provider}
              icon={icon}
              title={title}
              subtitle={linked[account] ?? 'Привязан'}
            >
              <Button
                variant="ghost"
                size="sm"
                disabled={disabled || isLast}
                onClick={() => linking.unlink(provider)}
              >
                <Unlink className="icon" />
                <StableWidthLabel alternatives={['Отвязать', 'Отвязка...']}>
                  {unlinking === provider ? 'Отвязка...' : 'Отвязать'}
                </StableWidthLabel>
              </Button>
            </SettingRow>
          )
        }
        const isTelegram = provider === 'telegram'
        if (isTelegram && 'deepLink' in telegramState) {
          return (
            <SettingRow
              key={provider}
              icon={icon}
              title={title}
              subtitle="Подтвердите в Telegram-боте"
            >
              <TelegramSteps state={telegramState} onCancel={linking.cancelTelegram} />
            </SettingRow>
          )
        }
        const isPending = isTelegram
          ? telegramState.status === 'initializing'
          : linking.isGooglePending
        return (
          <PlainButton
            key={provider}
            className="setting"
            disabled={disabled || isPending}
            onClick={isTelegram ? linking.linkTelegram : linking.linkGoogle}
          >
            {icon}
            <SettingLabel title={title} subtitle="Не привязан" />
            <span className="font-semibold text-primary-text">
              <StableWidthLabel alternatives={['Подключить', 'Загрузка...']}>
                {isPending ? 'Загрузка...' : 'Подключить'}
              </StableWidthLabel>
            </span>
          </PlainButton>
        )
      })}
      {isLast && <p className="hint mt-3">Нельзя отвязать последний способ входа</p>}
    </section>
  )
}

interface TelegramStepsProps {
  state: { status: 'waiting' | 'exchanging'; deepLink: string }
  onCancel: () => void
}

function TelegramSteps({ state, onCancel }: TelegramStepsProps) {
  const isWaiting = state.status === 'waiting'
  const label = (
    <StableWidthLabel alternatives={['Открыть Telegram', 'Подтверждение...']}>
      {isWaiting ? 'Открыть Telegram' : 'Подтверждение...'}
    </StableWidthLabel>
  )
  return (
    <span className="setting-steps">
      {isWaiting ? (
        <Button asChild variant="secondary" size="sm">
          <a href={state.deepLink} target="_blank" rel="noopener noreferrer">
            {label}
          </a>
        </Button>
      ) : (
        <Button variant="secondary" size="sm" disabled>
          {label}
        </Button>
      )}
      <Button
        variant="ghost"
        size="icon"
        aria-label="Отменить привязку Telegram"
        disabled={!isWaiting}
        onClick={onCancel}
      >
        <X className="icon" />
      </Button>
    </span>
  )
}

interface SettingRowProps extends SettingLabelProps {
  icon: ReactNode
  children: ReactNode
}

function SettingRow({ icon, title, subtitle, children }: SettingRowProps) {
  return (
    <div className="setting">
      {icon}
      <SettingLabel title={title} subtitle={subtitle} />
      {children}
    </div>
  )
}

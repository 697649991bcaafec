/*
 * Offers the sign-in with Google or Telegram, or an explanation if cookies are blocked. The Google
 * operation belongs to this panel, while the Telegram state comes from the login page, which shows
 * another panel as soon as that state has a deep link. Each way has its own error: the one for
 * Google arrives through the address of the login page, the one for Telegram through the state.
 */
import { CircleAlert } from 'lucide-react'
import { useState } from 'react'
import { areCookiesEnabled } from '@/shared/session/sign-in/cookies-enabled'
import { startGoogleAuth } from '@/shared/session/sign-in/google-auth'
import type { TelegramLogin } from '@/shared/session/sign-in/use-telegram-login'
import { Button } from '@/shared/ui/controls/button'
import { StableWidthLabel } from '@/shared/ui/controls/stable-width-label'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { TelegramIcon } from '@/shared/ui/icons/brand-icons'
import { GoogleIcon } from '@/shared/ui/icons/google-icon'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { useTheme } from '@/shared/ui/theme/theme-provider'
import { siteThemes } from '@/shared/ui/theme/themes'
import { BlockedCookiesPanel } from './blocked-cookies-panel'

/**
 * `telegram` is the whole result of the hook in the login page, so the panel can start, cancel and
 * observe the same attempt.
 */
interface SignInPanelProps {
  telegram: TelegramLogin
  /** The last sign-in with Google has failed. */
  hasFailed: boolean
}

/**
 * Both error texts can be visible at once, because `hasFailed` doesn't depend on the Telegram
 * state. After a Telegram error its button is enabled again, and an additional button calls
 * `cancelAuth`.
 */
export function SignInPanel({ telegram, hasFailed }: SignInPanelProps) {
  const { logo } = siteThemes[useTheme().theme]
  // The function is passed without calling it, so React runs it once per mount and not on each
  // render.
  const [canStaySignedIn] = useState(areCookiesEnabled)
  const google = useScopedOperation('google')
  const { status } = telegram.state
  // Either way of signing in disables both buttons while it starts, so a visitor can't begin the
  // two side by side.
  const isBusy = google.pending || status === 'initializing'
  // Must stay below the hooks, which React requires in the same order on each render.
  if (!canStaySignedIn) return <BlockedCookiesPanel />
  return (
    <div className="panel">
      <header>
        <ResponsiveImage
          src={logo}
          alt="Vantik"
          sizes="3rem"
          loading="eager"
          className="size-12 object-contain"
        />
        <h1 className="type-page">Vantik</h1>
        <p>Войдите, чтобы начать</p>
      </header>
      {hasFailed && <ErrorText text="Не удалось завершить авторизацию. Начните вход снова." />}
      <Button
        variant="outline"
        size="lg"
        disabled={isBusy}
        onClick={() => google.run((_signal, visit) => startGoogleAuth('login', visit))}
      >
        <GoogleIcon />
        <StableLabel text="Войти через Google" isWaiting={google.pending} />
      </Button>
      <p className="or">или</p>
      <Button size="lg" disabled={isBusy} onClick={telegram.startAuth}>
        <PendingIcon icon={TelegramIcon} pending={status === 'initializing'} />
        <StableLabel text="Войти через Telegram" isWaiting={status === 'initializing'} />
      </Button>
      {status === 'error' && (
        <>
          <ErrorText text="Не удалось завершить авторизацию. Попробуйте снова." />
          <Button variant="secondary" onClick={telegram.cancelAuth}>
            Начать заново
          </Button>
        </>
      )}
    </div>
  )
}

/**
 * Passes both texts as alternatives, whichever is shown, so the label's width needn't depend on
 * the current one.
 */
function StableLabel({ text, isWaiting }: { text: string; isWaiting: boolean }) {
  const waiting = 'Загрузка...'
  return (
    <StableWidthLabel alternatives={[text, waiting]}>{isWaiting ? waiting : text}</StableWidthLabel>
  )
}

/**
 * The alert role lets screen readers announce the text when it appears.
 */
function ErrorText({ text }: { text: string }) {
  return (
    <p className="retry text-left" role="alert">
      <CircleAlert className="icon" />
      <span>{text}</span>
    </p>
  )
}

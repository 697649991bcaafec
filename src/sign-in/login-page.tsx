/*
 * Shows the ways to sign in, and sends visitors who already have a session onwards. The `redirect`
 * parameter is validated and its path saved, so that it is still there after the visitor has left
 * for Google and come back. The session status decides between an error, a redirect and the
 * panels, and the Telegram state decides which panel is shown.
 */
import { useLayoutEffect, useMemo } from 'react'
import { useSearchParams } from 'react-router'
import { AuthFlowError } from '@/shared/api/errors/api-errors'
import { authConfig } from '@/shared/contracts/tables/auth'
import { isProfileComplete } from '@/shared/identity/profile-completion'
import { AuthContinuationError } from '@/shared/session/auth-continuation-error'
import { ProfileCompletionRedirect } from '@/shared/session/profile-completion-redirect'
import { useTelegramLogin } from '@/shared/session/sign-in/use-telegram-login'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Spinner } from '@/shared/ui/feedback/spinner'
import { IllustratedPage } from '@/shared/ui/layout/illustrated-page'
import { parseRedirectTarget, saveReturnPath } from '@/shared/urls/sign-in-redirect'
import { SignInPanel } from './sign-in-panel'
import { TelegramWaitingPanel } from './telegram-waiting-panel'

/**
 * The variants are told apart by their key, so an object must not have both. An undefined target
 * means that there was no parameter.
 */
type Redirect = { target: string | undefined } | { error: unknown }

/**
 * A repeated parameter is an error even if both values are equal. Errors are returned, because
 * this runs while rendering.
 */
function readRedirect([value, ...more]: string[]): Redirect {
  if (more.length > 0) return { error: new AuthFlowError() }
  try {
    return { target: value === undefined ? undefined : parseRedirectTarget(value) }
  } catch (error) {
    return { error }
  }
}

export function LoginPage() {
  const { status, user } = useAuthSession()
  const [query] = useSearchParams()
  // The memoized object changes only with the query. A new one per render would make the layout
  // effect save the path again after it was loaded and removed.
  const redirect = useMemo(() => readRedirect(query.getAll('redirect')), [query])
  // Called in the page and not in a panel, so that swapping panels or showing the spinner doesn't
  // unmount it.
  const telegram = useTelegramLogin('login')

  // A layout effect runs before the effect of `ProfileCompletionRedirect`, which reads the path.
  useLayoutEffect(() => {
    // Without a target, a path saved earlier stays in place.
    if ('target' in redirect && redirect.target) saveReturnPath(redirect.target)
  }, [redirect])

  if (status === 'error') return null
  // Comes before the redirect below, so a signed-in visitor sees an invalid target reported too.
  if (status !== 'loading' && 'error' in redirect) {
    return <AuthContinuationError error={redirect.error} />
  }
  if (user) return <ProfileCompletionRedirect isComplete={isProfileComplete(user)} />

  const isWaiting = status === 'loading' || telegram.state.status === 'exchanging'
  const panel =
    'deepLink' in telegram.state ? (
      <TelegramWaitingPanel deepLink={telegram.state.deepLink} onCancel={telegram.cancelAuth} />
    ) : (
      <SignInPanel telegram={telegram} hasFailed={query.get('error') === authConfig.failureCode} />
    )
  return (
    <IllustratedPage scene="login">
      {isWaiting ? <Spinner label="Загрузка" /> : panel}
    </IllustratedPage>
  )
}

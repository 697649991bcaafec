/*
 * Shows its children only to signed-in users, and otherwise a spinner, an introduction or nothing,
 * depending on the status from `useAuthSession`. `AuthGuard` makes that choice and hands the
 * remaining props to `Introduction`, which builds one panel and places it on a plain or an
 * illustrated page. The sign-in link carries the current location, so that the user can return to
 * it.
 */
import { LoaderCircle, LogIn } from 'lucide-react'
import type { ReactNode } from 'react'
import { useLocation } from 'react-router'
import { PageSpinner } from '@/shared/ui/feedback/spinner'
import { StatusActions, StatusPanel, StatusScreen } from '@/shared/ui/feedback/status-screen'
import type { Icon } from '@/shared/ui/icons/icon'
import { IllustratedPage } from '@/shared/ui/layout/illustrated-page'
import { signInPathFrom } from '@/shared/urls/sign-in-redirect'
import { useAuthSession } from './use-auth-session'

interface AuthGuardProps {
  title?: string
  description?: string
  icon?: Icon
  loginLabel?: string
  /** What the feature offers after signing in. */
  steps?: readonly { title: string; description: string }[]
  /** The background image of the introduction, see `IllustratedPage`. */
  scene?: string
  /**
   * Has an effect only without `steps`, which already make the introduction appear during loading.
   */
  showIntroductionWhileLoading?: boolean
  /** Shown while the session is loading. */
  fallback?: ReactNode
  children?: ReactNode
}

/** Guests see an introduction with a link to the sign-in page. */
export function AuthGuard({ children, fallback, ...introduction }: AuthGuardProps) {
  const { status } = useAuthSession()
  const { steps, showIntroductionWhileLoading } = introduction
  // `AuthSessionProvider` shows the prompt with the retry button in this state, so the guard adds
  // nothing of its own.
  if (status === 'error') return null
  if (status === 'authenticated') return children
  // An introduction with steps skips the spinner: a guest then sees the same panel before and
  // after the check, and only its last row changes from the loading text to the link.
  if (status === 'loading' && !steps && !showIntroductionWhileLoading) {
    return fallback ?? <PageSpinner />
  }
  return <Introduction {...introduction} isLoading={status === 'loading'} />
}

function Introduction({
  title = 'Доступ запрещён',
  description = 'Войдите, чтобы продолжить',
  icon = LogIn,
  loginLabel = 'Войти',
  steps,
  scene,
  isLoading,
}: Omit<AuthGuardProps, 'children' | 'fallback'> & { isLoading: boolean }) {
  // A hook, so it runs during loading too, although the link isn't shown then.
  const to = signInPathFrom(useLocation())
  const panel = (
    <StatusPanel icon={icon} title={title} description={description}>
      {steps && (
        <ol className="steps my-3 max-w-120 wrap-anywhere max-[17rem]:hyphens-auto">
          {steps.map((step) => (
            <li key={step.title}>
              <h2 className="font-semibold">{step.title}</h2>
              <p>{step.description}</p>
            </li>
          ))}
        </ol>
      )}
      {isLoading ? (
        <p role="status" className="mt-3.5 flex min-h-11 items-center gap-2">
          <LoaderCircle className="icon icon-sm spin" />
          Загрузка…
        </p>
      ) : (
        <StatusActions primary={{ kind: 'link', to, label: loginLabel }} />
      )}
    </StatusPanel>
  )
  if (!scene) return <StatusScreen>{panel}</StatusScreen>
  return (
    <IllustratedPage scene={scene} className="tall">
      {panel}
    </IllustratedPage>
  )
}

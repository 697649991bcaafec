/*
 * Chooses what to render from the session: nothing on an error, the login page for guests, a
 * redirect for complete profiles, and otherwise the form or a spinner.
 */
import { Navigate } from 'react-router'
import { isProfileComplete } from '@/shared/identity/profile-completion'
import { ProfileCompletionRedirect } from '@/shared/session/profile-completion-redirect'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Spinner } from '@/shared/ui/feedback/spinner'
import { IllustratedPage } from '@/shared/ui/layout/illustrated-page'
import { profilePath } from '@/shared/urls/user-paths'
import { SetupProfileForm } from './setup-profile-form'

/** Onboarding: new users choose a name and username, and return to the page that they wanted to open. */
export function SetupProfilePage() {
  const { status, user } = useAuthSession()
  if (status === 'error') return null
  if (status === 'guest') return <Navigate to="/login" replace />
  if (user && isProfileComplete(user)) {
    // The profile page is the fallback destination, and the home page is used if no profile path
    // exists.
    return <ProfileCompletionRedirect isComplete defaultDestination={profilePath(user) ?? '/'} />
  }
  // The key discards typed values when the account changes.
  return (
    <IllustratedPage scene="login">
      {user ? <SetupProfileForm key={user.id} user={user} /> : <Spinner label="Загрузка" />}
    </IllustratedPage>
  )
}

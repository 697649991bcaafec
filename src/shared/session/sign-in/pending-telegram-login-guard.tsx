/*
 * Renders nothing and acts through an effect on the session status and the path. A signed-in
 * viewer's stored login is dropped. A guest with a stored login is sent to /login, unless already
 * there.
 */
import { useEffect } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { toastError } from '@/shared/api/errors/toast-error'
import { useAuthSession } from '../use-auth-session'
import { clearPendingTelegramLogin, loadPendingTelegramLogin } from './pending-telegram-login'

/** Redirects a viewer who returns from Telegram to the sign-in page, which continues the login. */
export function PendingTelegramLoginGuard() {
  const { status } = useAuthSession()
  const { pathname } = useLocation()
  const navigate = useNavigate()
  useEffect(() => {
    // An invalid stored login makes the load throw, so it ends in a toast instead of a redirect.
    try {
      if (status === 'authenticated') clearPendingTelegramLogin()
      if (status === 'guest' && pathname !== '/login' && loadPendingTelegramLogin()) {
        navigate('/login', { replace: true })
      }
    } catch (error) {
      toastError(error)
    }
  }, [status, pathname, navigate])
  return null
}

import { Fragment, type ReactNode } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { PageLoadingScreen } from './page-loading-screen'

interface AdminGateProps {
  /** Shown to everybody else. */
  unavailable: ReactNode
  children: ReactNode
}

export function AdminGate({ unavailable, children }: AdminGateProps) {
  const { status, user } = useAuthSession()
  if (status === 'loading') return <PageLoadingScreen />
  if (status === 'error') return null
  if (!user?.is_admin) return unavailable
  // The key resets the page's state when another administrator signs in.
  return <Fragment key={user.id}>{children}</Fragment>
}

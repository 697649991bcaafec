import { useEffect, useRef } from 'react'
import { useNavigate } from 'react-router'
import { loadReturnPath, saveReturnPath, setupProfilePath } from '@/shared/urls/sign-in-redirect'

interface ProfileCompletionRedirectProps {
  isComplete: boolean
  /** Used when no return path was saved. */
  defaultDestination?: string
}

/** Navigates to the saved return path, or to the profile setup first. */
export function ProfileCompletionRedirect(props: ProfileCompletionRedirectProps) {
  const { isComplete, defaultDestination = '/' } = props
  const navigate = useNavigate()
  // Loading removes the saved path, and StrictMode runs effects twice.
  const destination = useRef<string>(undefined)
  useEffect(() => {
    destination.current ??= loadReturnPath(defaultDestination)
    if (!isComplete) saveReturnPath(destination.current)
    navigate(isComplete ? destination.current : setupProfilePath, { replace: true })
  }, [isComplete, defaultDestination, navigate])
  return <RedirectScreen>Переход...</RedirectScreen>
}

export function RedirectScreen({ children }: { children: string }) {
  return (
    <main className="fixed inset-0 grid place-items-center">
      <p role="status" className="type-title animate-[bone_1s_ease-in-out_infinite_alternate]">
        {children}
      </p>
    </main>
  )
}

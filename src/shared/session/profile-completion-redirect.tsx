import { useEffect, useRef } from 'react'
import { useNavigate } from 'react-router'
import { loadReturnPath, saveReturnPath, setupProfilePath } from '@/shared/urls/sign-in-redirect'

interface ProfileCompletionRedirectProps {
  isComplete: boolean
  /** Where to go when no page waits for the viewer. */
  defaultDestination?: string
}

/** Leads a signed-in viewer on to where they were heading, by way of the profile's setup if need be. */
export function ProfileCompletionRedirect(props: ProfileCompletionRedirectProps) {
  const { isComplete, defaultDestination = '/' } = props
  const navigate = useNavigate()
  // Reading takes the address out of its store, and an effect may run twice.
  const destination = useRef<string>(undefined)
  useEffect(() => {
    destination.current ??= loadReturnPath(defaultDestination)
    if (!isComplete) saveReturnPath(destination.current)
    navigate(isComplete ? destination.current : setupProfilePath, { replace: true })
  }, [isComplete, defaultDestination, navigate])
  return <RedirectScreen>Переход...</RedirectScreen>
}

/** A few words on an empty screen, for a moment between two pages. */
export function RedirectScreen({ children }: { children: string }) {
  return (
    <main className="fixed inset-0 grid place-items-center">
      <p role="status" className="type-title animate-[bone_1s_ease-in-out_infinite_alternate]">
        {children}
      </p>
    </main>
  )
}

import { useState } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'

/** Whether the viewer is being asked about one person. For another viewer or person the question is gone. */
export function useUserActionConfirm(username: string | null) {
  const { user } = useAuthSession()
  const subject = user && username !== null ? JSON.stringify([user.id, username]) : null
  const [asked, setAsked] = useState({ subject, open: false })
  if (asked.subject !== subject) setAsked({ subject, open: false })
  return {
    open: asked.open && asked.subject === subject,
    setOpen: (open: boolean) => setAsked({ subject, open: open && subject !== null }),
  }
}

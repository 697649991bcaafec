/*
 * The button that opens the profile editor, whose code is fetched on demand. The saving operation
 * is held here and not in the editor, so its state doesn't depend on the editor staying mounted.
 */
import { useState } from 'react'
import { useNavigate, useParams } from 'react-router'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { onDemand, useOnDemand } from '@/shared/ui/on-demand/on-demand'
import { profilePath } from '@/shared/urls/user-paths'
import { useProfileSave } from './use-profile-save'

/**
 * The dynamic import keeps the editor out of the code that is loaded with the button.
 */
const editor = onDemand(() => import('./profile-editor'))

/** Opens the profile editor. After a change of username the page moves to its new URL. */
export function EditProfileButton() {
  const { user } = useAuthSession()
  const { username } = useParams()
  const navigate = useNavigate()
  const [isEditing, setIsEditing] = useState(false)
  const loaded = useOnDemand(editor, isEditing, () => setIsEditing(false))
  const { saving, save } = useProfileSave((saved) => {
    // Compares with the name in the URL. The old address stops being this profile's, so its
    // history entry is replaced, and Back doesn't lead to it. A profile without a path goes to the
    // home page.
    if (saved.username !== username) void navigate(profilePath(saved) ?? '/', { replace: true })
  })
  return (
    <>
      <Button variant="outline" className="w-full lg:w-auto" onClick={() => setIsEditing(true)}>
        Изменить профиль
      </Button>
      {isEditing && loaded && user && (
        <loaded.ProfileEditor
          user={user}
          saving={saving}
          save={save}
          onClose={() => setIsEditing(false)}
        />
      )}
    </>
  )
}

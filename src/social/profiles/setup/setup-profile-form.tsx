/*
 * Collects a display name, a username and an optional picture choice, and passes them to the save
 * operation of useProfileSetup. The text is kept as typed: it is validated on each render and
 * normalized only on submit. One validation result serves two purposes: in full it decides whether
 * the form can be sent, and filtered by the touched flags it decides which messages the fields
 * show. Each edit also clears the error of the last save.
 */
import { Check } from 'lucide-react'
import { type FormEvent, useEffect, useRef, useState } from 'react'
import type {
  AccountProfileResponse,
  ProfileCosmeticChoice,
} from '@/shared/contracts/profiles.contract'
import {
  type IdentityFields,
  normalizeIdentityFields,
  validateIdentityFields,
} from '@/shared/identity/username-validation'
import { Button } from '@/shared/ui/controls/button'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import { UserIdentityFields } from '../editor/user-identity-fields'
import { ProfileImageChooser } from './profile-image-chooser'
import { useProfileSetup } from './use-profile-setup'

/** An on-screen keyboard would cover the message. */
const reveal = (message: HTMLElement | null) => message?.scrollIntoView({ block: 'nearest' })

export function SetupProfileForm({ user }: { user: AccountProfileResponse }) {
  const { save, saving, error, clearError } = useProfileSetup(user)
  const [avatar, setAvatar] = useState<ProfileCosmeticChoice | null>(null)
  // The user prop is read only on mount, so a later change to it doesn't overwrite what was typed.
  const [identity, setIdentity] = useState<IdentityFields>({
    name: user.name ?? '',
    username: user.username ?? '',
  })
  // Fields show errors only after they have been filled in once.
  const [touched, setTouched] = useState({
    name: identity.name !== '',
    username: identity.username !== '',
  })
  const errors = validateIdentityFields(identity)
  // Spreading false or undefined adds no key. With an empty, untouched name that fails validation,
  // this object has no name, yet isValid is still false.
  const shownErrors = {
    ...(touched.name && errors.name && { name: errors.name }),
    ...(touched.username && errors.username && { username: errors.username }),
  }
  const isValid = Object.keys(errors).length === 0

  // Disabled fields lose focus while the form is being saved. If saving fails, focus is restored.
  const focusedField = useRef<Element>(null)
  // The cleanup runs when saving goes back to false, after React has enabled the fieldset again; a
  // disabled field could not take focus.
  useEffect(() => {
    if (!saving) return
    return () => {
      if (focusedField.current instanceof HTMLElement) focusedField.current.focus()
    }
  }, [saving])

  function changeIdentity(change: Partial<IdentityFields>) {
    // Both setters need the same new values. A touched flag never returns to false: typing one
    // letter and deleting it lets the field's error appear.
    const next = { ...identity, ...change }
    setIdentity(next)
    setTouched({
      name: touched.name || next.name !== '',
      username: touched.username || next.username !== '',
    })
    clearError()
  }

  function submit(event: FormEvent) {
    event.preventDefault()
    if (!isValid) return
    // This must be read before save starts, because the disabled fieldset then drops the focus.
    focusedField.current = document.activeElement
    // With no picture chosen, the avatar key is left out of the update rather than sent as null.
    save({ ...normalizeIdentityFields(identity), ...(avatar && { avatar }) })
  }

  return (
    <div className="panel">
      <header>
        <h1 className="type-page">Завершите профиль</h1>
        <p>Чтобы продолжить, укажите отображаемое имя и username.</p>
      </header>
      <form aria-busy={saving} onSubmit={submit}>
        <fieldset className="contents" disabled={saving}>
          <ProfileImageChooser
            user={user}
            name={identity.name}
            disabled={saving}
            value={avatar}
            onChange={(choice) => {
              setAvatar(choice)
              clearError()
            }}
          />
          <UserIdentityFields
            form={identity}
            errors={shownErrors}
            onChange={changeIdentity}
            showNameIcon
          />
        </fieldset>
        {error && (
          <p ref={reveal} className="error" role="alert">
            {error}
          </p>
        )}
        <Button type="submit" size="lg" disabled={saving || !isValid}>
          <PendingIcon icon={Check} pending={saving} />
          {saving ? 'Сохранение...' : 'Продолжить'}
        </Button>
      </form>
    </div>
  )
}

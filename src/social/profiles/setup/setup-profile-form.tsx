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

/** A phone's keyboard would hide it. */
const show = (message: HTMLElement | null) => message?.scrollIntoView({ block: 'nearest' })

export function SetupProfileForm({ user }: { user: AccountProfileResponse }) {
  const { save, saving, problem, forgetProblem } = useProfileSetup(user)
  const [avatar, setAvatar] = useState<ProfileCosmeticChoice | null>(null)
  const [identity, setIdentity] = useState<IdentityFields>({
    name: user.name ?? '',
    username: user.username ?? '',
  })
  // An error is shown only at a field that the viewer has already been in.
  const [begun, setBegun] = useState({
    name: identity.name !== '',
    username: identity.username !== '',
  })
  const errors = validateIdentityFields(identity)
  const shownErrors = {
    ...(begun.name && errors.name && { name: errors.name }),
    ...(begun.username && errors.username && { username: errors.username }),
  }
  const isValid = Object.keys(errors).length === 0

  // While the form is being saved its fields are disabled and lose the focus. Afterwards it returns, for another try.
  const focused = useRef<Element>(null)
  useEffect(() => {
    if (!saving) return
    return () => {
      if (focused.current instanceof HTMLElement) focused.current.focus()
    }
  }, [saving])

  function changeIdentity(change: Partial<IdentityFields>) {
    const next = { ...identity, ...change }
    setIdentity(next)
    setBegun({
      name: begun.name || next.name !== '',
      username: begun.username || next.username !== '',
    })
    forgetProblem()
  }

  function submit(event: FormEvent) {
    event.preventDefault()
    if (!isValid) return
    focused.current = document.activeElement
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
              forgetProblem()
            }}
          />
          <UserIdentityFields
            form={identity}
            errors={shownErrors}
            onChange={changeIdentity}
            showNameIcon
          />
        </fieldset>
        {problem && (
          <p ref={show} className="error" role="alert">
            {problem}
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

import { clsx } from 'clsx'
import { ArrowLeft, CircleAlert } from 'lucide-react'
import { type FormEvent, useId, useState } from 'react'
import type { CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import type {
  AccountProfileResponse,
  ProfileUpdateRequest,
} from '@/shared/contracts/profiles.contract'
import { Button } from '@/shared/ui/button'
import { CommandButton } from '@/shared/ui/command-button'
import { Dialog, DialogClose, DialogContent, DialogTitle } from '@/shared/ui/dialog'
import { useProfileCosmetics } from '../identity/use-profile-cosmetics'
import { LinkedAccountsSection } from './linked-accounts-section'
import { ProfileAppearanceSection } from './profile-appearance-section'
import './profile-editor.css'
import {
  buildProfilePatch,
  lookIn,
  type Outfit,
  type ProfileForm,
  profileFormFromUser,
  validateProfileForm,
} from './profile-form'
import { ProfileLocker } from './profile-locker'
import { ProfileSettingsSwitches } from './profile-settings'
import { useAccountLinking } from './use-account-linking'

interface ProfileEditorProps {
  user: AccountProfileResponse
  saving: boolean
  /** Resolves to whether the profile was saved. */
  save: (patch: ProfileUpdateRequest) => Promise<boolean>
  onClose: () => void
}

/** Changes the viewer's own profile: who they are, what they wear, and how they sign in. */
export function ProfileEditor({ user, saving, save, onClose }: ProfileEditorProps) {
  // What hasn't been changed here follows the profile, which another tab may change meanwhile.
  const saved = profileFormFromUser(user)
  const [edits, setEdits] = useState<Partial<ProfileForm>>({})
  const form = { ...saved, ...edits }
  const edit = (change: Partial<ProfileForm>) => setEdits({ ...edits, ...change })
  const [outfit, setOutfit] = useState<Outfit>({})
  const [section, setSection] = useState<Section>('profile')
  const [lockerKind, setLockerKind] = useState<CosmeticKind | null>(null)
  /** What the viewer has pressed to get to the locker, and comes back to. */
  const [dressed, setDressed] = useState<CosmeticKind | null>(null)
  const linking = useAccountLinking(user)
  const cosmetics = useProfileCosmetics(user, lockerKind === 'cover' ? 'cover' : 'avatar', true)
  const { uploading } = cosmetics

  const errors = validateProfileForm(form)
  const problem = errors.bio ?? errors.name ?? errors.username
  const changes = buildProfilePatch(saved, form, outfit)
  // The locker saves what is worn, whatever stands in the fields.
  const patch = lockerKind ? buildProfilePatch(saved, saved, outfit) : changes
  const isBusy = saving || linking.busy || uploading
  const canSave = patch !== null && !isBusy && (lockerKind !== null || !problem)
  const isLocked = saving || linking.blocksDismissal || uploading

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (!canSave || !(await save(patch))) return
    if (!lockerKind) {
      onClose()
      return
    }
    setOutfit({})
    setLockerKind(null)
  }

  const formId = useId()
  return (
    <Dialog open onOpenChange={(open) => !open && !isLocked && onClose()}>
      <DialogContent
        className={clsx('editor', lockerKind && 'editor-wide')}
        aria-describedby={undefined}
        onEscapeKeyDown={(event) => {
          if (!lockerKind) return
          event.preventDefault()
          if (!isLocked) setLockerKind(null)
        }}
        onPointerDownOutside={(event) => {
          // A slip of the hand may not cost the viewer what they have changed.
          if (changes) event.preventDefault()
        }}
      >
        <div className="editor-head">
          {lockerKind ? (
            <>
              <Button
                variant="ghost"
                size="icon"
                aria-label="Назад к профилю"
                disabled={isLocked}
                onClick={() => setLockerKind(null)}
              >
                <ArrowLeft className="icon" />
              </Button>
              <DialogTitle>Шкафчик</DialogTitle>
            </>
          ) : (
            <>
              <DialogTitle className="sr-only">Изменить профиль</DialogTitle>
              <SectionSwitch
                section={section}
                problem={problem}
                disabled={isLocked}
                onChange={(next) => {
                  setSection(next)
                  setDressed(null)
                }}
              />
            </>
          )}
          <DialogClose disabled={isLocked} />
        </div>
        <form id={formId} aria-label="Редактирование профиля" onSubmit={submit}>
          <fieldset className="contents" disabled={isBusy}>
            {lockerKind && (
              <ProfileLocker
                kind={lockerKind}
                onKindChange={setLockerKind}
                user={user}
                form={form}
                outfit={outfit}
                onOutfitChange={setOutfit}
                cosmetics={cosmetics}
                disabled={isBusy}
              />
            )}
            {!lockerKind && section === 'profile' && (
              <ProfileAppearanceSection
                form={form}
                look={lookIn(outfit, user, cosmetics.query.data?.items ?? [])}
                errors={errors}
                onChange={edit}
                dressed={dressed}
                onDress={(kind) => {
                  setLockerKind(kind)
                  setDressed(kind)
                }}
              />
            )}
            {!lockerKind && section === 'settings' && (
              <ProfileSettingsSwitches form={form} onChange={edit} />
            )}
          </fieldset>
          {!lockerKind && section === 'settings' && (
            <LinkedAccountsSection
              user={user}
              linking={linking}
              disabled={saving || linking.busy}
            />
          )}
        </form>
        <div className="editor-foot">
          <Button variant="outline" disabled={isLocked} onClick={onClose}>
            Отмена
          </Button>
          <CommandButton
            type="submit"
            form={formId}
            label="Сохранить"
            pendingLabel="Сохранение…"
            pending={saving}
            disabled={!canSave}
          />
        </div>
      </DialogContent>
    </Dialog>
  )
}

type Section = 'profile' | 'settings'

interface SectionSwitchProps {
  section: Section
  /** What is wrong in the first section, said also while the other one is open. */
  problem: string | undefined
  disabled: boolean
  onChange: (section: Section) => void
}

function SectionSwitch({ section, problem, disabled, onChange }: SectionSwitchProps) {
  const problemId = useId()
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would have to be named by a legend
    <div className="tabs tabs-line" role="group" aria-label="Раздел редактора">
      <button
        type="button"
        aria-pressed={section === 'profile'}
        aria-describedby={problem && problemId}
        disabled={disabled}
        onClick={() => onChange('profile')}
      >
        Профиль
        {problem && (
          <>
            <CircleAlert className="icon icon-sm text-destructive" />
            <span id={problemId} hidden>
              {problem}
            </span>
          </>
        )}
      </button>
      <button
        type="button"
        aria-pressed={section === 'settings'}
        disabled={disabled}
        onClick={() => onChange('settings')}
      >
        Настройки
      </button>
    </div>
  )
}

import { CircleAlert } from 'lucide-react'
import { useId, useState } from 'react'
import type { CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import { DialogTitle } from '@/shared/ui/overlays/dialog'
import { LinkedAccountsSection } from '../linked-accounts/linked-accounts-section'
import { EditorForm } from './editor-form'
import { ProfileAppearanceSection } from './profile-appearance-section'
import { previewAppearance, validateProfileForm } from './profile-form'
import { ProfileSettingsSwitches } from './profile-settings'
import type { ProfileEditing } from './use-profile-editing'

interface ProfileFieldsProps {
  editing: ProfileEditing
  /** Whose button led to the wardrobe that the viewer comes back from. */
  dressed: CosmeticKind | null
  onDress: (kind: CosmeticKind) => void
}

/** Who the viewer is, and how they sign in. */
export function ProfileFields({ editing, dressed, onDress }: ProfileFieldsProps) {
  const { user, form, edit, outfit, cosmetics, linking, changes, isBusy, isLocked } = editing
  const [section, setSection] = useState<Section>('profile')
  const [opener, setOpener] = useState(dressed)
  const errors = validateProfileForm(form)
  const problem = errors.bio ?? errors.name ?? errors.username
  return (
    <EditorForm
      editing={editing}
      head={
        <>
          <DialogTitle className="sr-only">Изменить профиль</DialogTitle>
          <SectionSwitch
            section={section}
            problem={problem}
            disabled={isLocked}
            onChange={(next) => {
              setSection(next)
              setOpener(null)
            }}
          />
        </>
      }
      patch={problem ? null : changes}
      onSaved={editing.onClose}
    >
      <fieldset className="contents" disabled={isBusy}>
        {section === 'profile' ? (
          <ProfileAppearanceSection
            form={form}
            look={previewAppearance(outfit, user, cosmetics.query.data?.items ?? [])}
            errors={errors}
            onChange={edit}
            dressed={opener}
            onDress={onDress}
          />
        ) : (
          <ProfileSettingsSwitches form={form} onChange={edit} />
        )}
      </fieldset>
      {section === 'settings' && (
        <LinkedAccountsSection user={user} linking={linking} disabled={isBusy} />
      )}
    </EditorForm>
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

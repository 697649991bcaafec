/*
 * Shows the editor's form in two tabs and decides what may be saved. The values and edits live in
 * the shared editing object, while the open tab and the button to focus are local state, so they
 * start anew when the form comes back after the cosmetics. An edit leads to a new form, which is
 * validated in full on the next render. A problem withholds the patch from the surrounding form,
 * whichever tab is open.
 */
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
  /** The kind of cosmetics that was open before; its button gets focus. */
  lastKind: CosmeticKind | null
  onOpenCosmetics: (kind: CosmeticKind) => void
}

/** The editor's "Профиль" and "Настройки" tabs. */
export function ProfileFields({ editing, lastKind, onOpenCosmetics }: ProfileFieldsProps) {
  // isBusy disables the inputs and isLocked the tab switch. Both cover saving and uploading; they
  // differ in which state of account linking counts.
  const { user, form, edit, selection, cosmetics, linking, changes, isBusy, isLocked } = editing
  const [section, setSection] = useState<Section>('profile')
  // lastKind gives only the initial value. That is enough, because the editor unmounts this
  // component while the cosmetics are open, and coming back creates the state again.
  const [focusedKind, setFocusedKind] = useState(lastKind)
  const errors = validateProfileForm(form)
  // One message stands for the whole form: with a description that is too long and an empty name,
  // the tab gets the description's error.
  const problem = errors.bio ?? errors.name ?? errors.username
  return (
    <EditorForm
      editing={editing}
      header={
        <>
          <DialogTitle className="sr-only">Изменить профиль</DialogTitle>
          <SectionSwitch
            section={section}
            problem={problem}
            disabled={isLocked}
            onChange={(next) => {
              setSection(next)
              // Without the reset, a return to the profile tab would mount its section with the
              // old kind, as if the viewer had just come back from the cosmetics.
              setFocusedKind(null)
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
            preview={previewAppearance(selection, user, cosmetics.query.data?.items ?? [])}
            errors={errors}
            onChange={edit}
            focusedKind={focusedKind}
            onOpenCosmetics={onOpenCosmetics}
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
  /** A validation error in the profile tab, marked also while the other tab is open. */
  problem: string | undefined
  disabled: boolean
  onChange: (section: Section) => void
}

/**
 * Holds no state: a click only reports the wanted tab. The error text is hidden from view but
 * still serves as the button's description through aria-describedby; on screen the icon marks the
 * problem.
 */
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

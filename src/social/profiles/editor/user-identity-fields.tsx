/*
 * Renders the name and username inputs as controlled fields: values and errors come from the
 * caller, and typing goes back as a partial change of one field. Both use one helper, which ties
 * the label, the input and the note below it together through a generated id.
 */
import { AtSign, User } from 'lucide-react'
import { type ComponentProps, useId } from 'react'
import { profileRules } from '@/shared/contracts/tables/profiles'
import type { IdentityFields } from '@/shared/identity/username-validation'
import { Input } from '@/shared/ui/controls/input'
import type { Icon } from '@/shared/ui/icons/icon'

const { usernameMinLength, usernameMaxLength } = profileRules
/**
 * The numbers follow the shared rules, but the noun doesn't: 'символа' agrees with a maximum such
 * as 32, while 30 would need 'символов'.
 */
const usernameHint = `${usernameMinLength}–${usernameMaxLength} символа: латинские буквы, цифры, подчёркивания`

interface UserIdentityFieldsProps {
  form: IdentityFields
  errors: Partial<IdentityFields>
  onChange: (change: Partial<IdentityFields>) => void
  showNameIcon?: boolean
  /** Hides the hint below the username. */
  compact?: boolean
}

/** The name and username fields. The caller validates them. */
export function UserIdentityFields(props: UserIdentityFieldsProps) {
  // The input itself limits the length of the username. The name has no such limit here, so a rule
  // for it can only show up through errors.
  const { form, errors, onChange, showNameIcon = false, compact = false } = props
  return (
    <>
      <IdentityField
        label="Имя"
        icon={showNameIcon ? User : undefined}
        error={errors.name}
        placeholder="Ваше имя"
        autoComplete="nickname"
        value={form.name}
        onChange={(event) => onChange({ name: event.target.value })}
      />
      <IdentityField
        label="Юзернейм"
        icon={AtSign}
        error={errors.username}
        hint={compact ? undefined : usernameHint}
        placeholder="username"
        autoComplete="username"
        autoCapitalize="none"
        spellCheck={false}
        maxLength={usernameMaxLength}
        value={form.username}
        onChange={(event) => onChange({ username: event.target.value })}
      />
    </>
  )
}

/**
 * Other input props, such as value and autoComplete, pass through to the input.
 */
interface IdentityFieldProps extends ComponentProps<'input'> {
  label: string
  icon: Icon | undefined
  error: string | undefined
  hint?: string | undefined
}

/**
 * The remaining props are spread before id and the aria attributes, so a caller can't break the
 * link between label, input and note.
 */
function IdentityField({ label, icon: FieldIcon, error, hint, ...input }: IdentityFieldProps) {
  const id = useId()
  const noteId = `${id}-note`
  // An error takes the place of the hint. With neither, both the paragraph and aria-describedby
  // are left out.
  const note = error ?? hint
  return (
    <div className="field">
      <label htmlFor={id}>{label}</label>
      <div className={FieldIcon && 'input-icon'}>
        {FieldIcon && <FieldIcon className="icon" />}
        <Input
          {...input}
          id={id}
          aria-invalid={error !== undefined}
          aria-describedby={note && noteId}
        />
      </div>
      {note && (
        <p id={noteId} className={error ? 'error' : 'hint'}>
          {note}
        </p>
      )}
    </div>
  )
}

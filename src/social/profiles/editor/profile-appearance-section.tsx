/*
 * Draws the profile's header as it would look and lets its parts serve as buttons: the cover, the
 * avatar and the name each open the cosmetics of their kind. Below them come the identity fields
 * and the bio. Nothing is stored here: `form`, `preview` and `errors` come from above, and edits
 * go back through `onChange` as partial changes. The one thing done on mounting is to return the
 * focus to the button from which the viewer left.
 */
import { Pencil } from 'lucide-react'
import { type CSSProperties, useId, useLayoutEffect, useRef } from 'react'
import { absoluteImageUrl } from '@/shared/api/http/image-url'
import type { CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import { profileRules } from '@/shared/contracts/tables/profiles'
import { avatarFrameOutset } from '@/shared/identity/avatar-frames'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'
import { Textarea } from '@/shared/ui/controls/textarea'
import { useAutosizeTextarea } from '@/shared/ui/controls/use-autosize-textarea'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import type { ProfileForm, previewAppearance, validateProfileForm } from './profile-form'
import { UserIdentityFields } from './user-identity-fields'

interface ProfileAppearanceSectionProps {
  form: ProfileForm
  preview: ReturnType<typeof previewAppearance>
  errors: ReturnType<typeof validateProfileForm>
  /**
   * Gets only the changed fields, such as `{ bio }`; the owner of the form has to merge them with
   * the rest.
   */
  onChange: (change: Partial<ProfileForm>) => void
  /** The kind whose button gets focus when the viewer returns from the cosmetics. */
  focusedKind: CosmeticKind | null
  /** Opens the viewer's cosmetics of a kind. */
  onOpenCosmetics: (kind: CosmeticKind) => void
}

/** A preview of the profile's header whose parts open the cosmetics, with the name, username and bio fields. */
export function ProfileAppearanceSection(props: ProfileAppearanceSectionProps) {
  const { form, preview, errors, onChange, focusedKind, onOpenCosmetics } = props
  // Filled only when one of the three buttons matches `focusedKind`; with null it stays empty and
  // nothing is focused.
  const focusedButton = useRef<HTMLButtonElement>(null)
  // Runs once, on mounting, so later renders don't pull the focus out of a field while the viewer
  // types. React attaches refs before layout effects run, so the button is already there.
  useLayoutEffect(() => focusedButton.current?.focus(), [])
  // Gives the ref to the matching button only. If all three got it, the last one attached would
  // win.
  const buttonProps = (kind: CosmeticKind) => ({
    ref: kind === focusedKind ? focusedButton : undefined,
    // The avatar button also stands for frames by its label, but it opens the `avatar` kind.
    onClick: () => onOpenCosmetics(kind),
  })
  return (
    <section aria-label="Оформление профиля">
      <div className="face" style={{ '--frame-outset': avatarFrameOutset } as CSSProperties}>
        <button
          type="button"
          className="face-cover"
          aria-label="Изменить обложку"
          {...buttonProps('cover')}
        >
          <ResponsiveImage
            src={absoluteImageUrl(preview.cover)}
            alt=""
            className="cover"
            sizes="36rem"
            loading="eager"
          />
          <Pencil className="icon" />
        </button>
        <button
          type="button"
          className="face-avatar"
          aria-label="Изменить аватарку и рамку"
          title="Изменить аватарку и рамку"
          {...buttonProps('avatar')}
        >
          <UserAvatar
            avatar={preview.avatar}
            frame={preview.avatar_frame}
            name={form.name || undefined}
            className="w-full"
            sizes="104px"
            loading="eager"
            fallbackSize="lg"
          />
        </button>
        <button
          type="button"
          className="face-name"
          aria-label="Изменить цвет ника"
          {...buttonProps('name_color')}
        >
          <UserName appearance={preview.name_color}>{form.name || 'Твой ник'}</UserName>
        </button>
      </div>
      <div className="grid gap-4 sm:grid-cols-2">
        <UserIdentityFields form={form} errors={errors} onChange={onChange} compact />
      </div>
      <BioField value={form.bio} error={errors.bio} onChange={(bio) => onChange({ bio })} />
    </section>
  )
}

interface BioFieldProps {
  value: string
  /**
   * Undefined when the bio is valid. A message replaces the character counter, so the two are
   * never shown together.
   */
  error: string | undefined
  onChange: (bio: string) => void
}

/**
 * The counter spreads the string to count code points and not UTF-16 units: "a😀" counts as 2,
 * though its `length` is 3.
 */
function BioField({ value, error, onChange }: BioFieldProps) {
  // Ties the label to the field and, with the suffix `-error`, the message to the field's
  // description. The description is set only while there is a message to point to.
  const id = useId()
  const placeholder = 'Добавить описание…'
  // Takes the same text and placeholder as the field, so both have to change together for the
  // height to fit.
  const textarea = useAutosizeTextarea(value, placeholder)
  return (
    <div className="field mt-4">
      <label htmlFor={id}>О себе</label>
      <div className="bio">
        <Textarea
          ref={textarea}
          id={id}
          rows={2}
          value={value}
          placeholder={placeholder}
          aria-invalid={error !== undefined}
          aria-describedby={error && `${id}-error`}
          onChange={(event) => onChange(event.target.value)}
        />
        {!error && (
          <span className="hint num">
            {[...value].length}/{profileRules.bioMaxLength}
          </span>
        )}
      </div>
      {error && (
        <p id={`${id}-error`} className="error">
          {error}
        </p>
      )}
    </div>
  )
}

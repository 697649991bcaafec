/*
 * Renders the input for a list's name, with a hint below it that turns into an error when the name
 * fails the check. It holds no value of its own: each edit goes out through onValueChange and
 * comes back as value.
 */
import { useId } from 'react'
import { customListLimits } from '@/shared/contracts/tables/library'
import { Input } from '@/shared/ui/controls/input'
import { isValidCustomListName } from './custom-list-api'

interface Props {
  value: string
  disabled?: boolean
  onValueChange: (value: string) => void
}

export function CustomListNameField({ value, disabled, onValueChange }: Props) {
  const hint = useId()
  // An empty field is never marked, so a fresh form doesn't greet the viewer with an error.
  const invalid = value !== '' && !isValidCustomListName(value)
  return (
    <div className="field">
      <Input
        aria-label="Название списка"
        aria-describedby={hint}
        aria-invalid={invalid}
        placeholder="Мой список лучшего..."
        value={value}
        disabled={disabled}
        onChange={(event) => onValueChange(event.target.value)}
      />
      <p id={hint} className={invalid ? 'error' : 'hint'}>
        {invalid ? 'Введите непустое название' : 'Название списка'} длиной до{' '}
        {customListLimits.listNameMaxLength} символов.
      </p>
    </div>
  )
}

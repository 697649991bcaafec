/*
 * Offers a choice of one option in a dropdown menu styled as a form field. It is controlled: the
 * trigger shows the label of the option that matches `value`, and a choice only calls `onChange`,
 * so the parent has to pass the new value back.
 */
import { ChevronDown } from 'lucide-react'
import { useId } from 'react'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'

interface LabelledSelectProps<Value extends string> {
  label: string
  value: Value
  /**
   * Values must be unique, as they also serve as React keys. If none equals `value`, the trigger
   * shows no text.
   */
  options: readonly { value: Value; label: string }[]
  /** Also called for the current option. */
  onChange: (value: Value) => void
}

export function LabelledSelect<Value extends string>(props: LabelledSelectProps<Value>) {
  const { label, value, options, onChange } = props
  // The trigger is a button, not a native field, so its name is put together from two elements:
  // the caption and the current option. A screen reader then announces both.
  const captionId = useId()
  const valueId = useId()
  // Each item reports its own `option.value`, which keeps the `Value` type. The group's
  // `onValueChange` would give a plain string.
  return (
    <div className="field">
      <span id={captionId} className="text-sm/normal font-medium">
        {label}
      </span>
      <DropdownMenu>
        <DropdownMenuTrigger className="input" aria-labelledby={`${captionId} ${valueId}`}>
          <span id={valueId} className="truncate">
            {options.find((option) => option.value === value)?.label}
          </span>
          <ChevronDown className="icon icon-sm" />
        </DropdownMenuTrigger>
        <DropdownMenuContent align="start" className="min-w-(--radix-dropdown-menu-trigger-width)">
          <DropdownMenuRadioGroup value={value}>
            {options.map((option) => (
              <DropdownMenuRadioItem
                key={option.value}
                value={option.value}
                onSelect={() => onChange(option.value)}
              >
                {option.label}
              </DropdownMenuRadioItem>
            ))}
          </DropdownMenuRadioGroup>
        </DropdownMenuContent>
      </DropdownMenu>
    </div>
  )
}

/*
 * Shows the chosen option on a button that opens a dropdown with an optional search field above
 * the option list. The search text lives here, is passed to the list and is cleared when the
 * dropdown closes, so each opening starts with an empty search. Two key handlers carry the focus
 * between the parts: `focusList` leads from the field to the list, and `focusSearch` leads back.
 */
import { clsx } from 'clsx'
import { ChevronDown } from 'lucide-react'
import { type KeyboardEvent, useState } from 'react'
import { Input } from '@/shared/ui/controls/input'
import type { Icon } from '@/shared/ui/icons/icon'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuLabel,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import { useLatest } from './interaction/use-latest'
import type { OptionValue, PlayerOption } from './options/player-option'
import { PlayerOptionList } from './options/player-option-list'
import { SiteLogoMark } from './options/site-logo-mark'

/** `overlay` is for use on the video; `catalog` hides its icon when there is little space. */
const playerOptionSelectLayouts = {
  default: 'shadow-[inset_0_0_0_1px_var(--input)]',
  overlay: 'on-media',
  catalog: '@max-[40rem]:[&>.icon:first-child]:hidden',
}

interface PlayerOptionSelectProps<Value extends OptionValue> {
  icon: Icon
  label: string
  value: Value | null
  /** The button's text while nothing is selected. */
  summary?: string
  onChange: (value: Value) => void
  options: readonly PlayerOption<Value>[]
  disabled?: boolean
  searchable?: boolean
  layout?: keyof typeof playerOptionSelectLayouts
}

/**
 * A select with search, for long lists such as dubs and episodes. Menus may not contain a text field, so this is a
 * dialog with a listbox.
 */
export function PlayerOptionSelect<Value extends OptionValue>(
  props: PlayerOptionSelectProps<Value>,
) {
  const { icon, label, value, options, disabled = false, searchable = false } = props
  const { layout = 'default' } = props
  const [search, setSearch] = useState('')
  const latestOnChange = useLatest(props.onChange)
  // The state initialiser runs once, so `choose` stays the same function in every render, even if
  // the parent passes a new inline callback each time. It looks up the callback in
  // `latestOnChange` only when an option is chosen.
  const [choose] = useState(() => (chosen: Value) => latestOnChange.current(chosen))

  // A value that matches no option counts as no selection: the button then shows `summary`, or
  // else `label`, with the caller's icon.
  const selected = options.find((option) => option.value === value)
  const text = selected?.label ?? props.summary ?? label
  // Goes on a second line of the tooltip, unless it only repeats the text.
  const description = selected?.description
  const TriggerIcon = selected?.icon ?? icon
  return (
    <DropdownMenu onOpenChange={(open) => open || setSearch('')}>
      <DropdownMenuTrigger
        disabled={disabled}
        aria-haspopup="dialog"
        data-menu-button=""
        aria-label={`${label}: ${selected?.ariaLabel ?? text}`}
        title={description && description !== text ? `${text}\n${description}` : text}
        className={clsx(
          'select',
          playerOptionSelectLayouts[layout],
          selected?.badge && 'text-primary-text',
        )}
      >
        {selected?.badge ? <SiteLogoMark /> : <TriggerIcon className="icon" />}
        <span className="truncate">{text}</span>
        <ChevronDown className="icon icon-sm" />
      </DropdownMenuTrigger>
      <DropdownMenuContent
        role="dialog"
        aria-orientation={undefined}
        align="start"
        sideOffset={10}
        onKeyDown={focusSearch}
        className="flex max-h-[min(20rem,var(--radix-dropdown-menu-content-available-height,20rem))] min-w-50 flex-col overflow-hidden"
      >
        <DropdownMenuLabel>{label}</DropdownMenuLabel>
        {searchable && (
          <Input
            value={search}
            placeholder="Поиск..."
            aria-label={`Поиск: ${label}`}
            className="my-1"
            onChange={(event) => setSearch(event.target.value)}
            onKeyDown={focusList}
          />
        )}
        <DropdownMenuSeparator />
        <PlayerOptionList
          label={label}
          value={value}
          options={options}
          search={search}
          searchable={searchable}
          onChange={choose}
        />
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/** Tab moves from the list to the search field. */
function focusSearch(event: KeyboardEvent<HTMLElement>): void {
  if (event.key !== 'Tab') return
  // This happens even without a search field; there is then no input to focus, and the focus stays
  // where it is.
  event.preventDefault()
  event.currentTarget.querySelector('input')?.focus()
}

/** The menu would handle letters and arrow keys itself. In the field, only keys that move to the list are handled. */
function focusList(event: KeyboardEvent<HTMLInputElement>): void {
  // Without this, a Tab pressed in the field would bubble up to `focusSearch`, which would pull
  // the focus straight back from the list.
  event.stopPropagation()
  if (event.key !== 'ArrowDown' && event.key !== 'Tab') return
  event.preventDefault()
  const list = event.currentTarget.parentElement?.querySelector('[role="listbox"]')
  // While the field is empty, the row that holds `tabindex="0"` gets the focus. After typing, or
  // if there is no such row, `last` is falsy and the first option is used.
  const last = event.currentTarget.value === '' && list?.querySelector('[tabindex="0"]')
  const row = last || list?.querySelector('[role="option"]')
  // The check also covers a list without options: the focus then stays in the field.
  if (row instanceof HTMLElement) row.focus()
}

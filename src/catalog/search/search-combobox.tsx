import {
  Combobox,
  ComboboxAnchor,
  ComboboxCancel,
  ComboboxPopover,
  type ComboboxProps,
  type ComboboxStore,
  useComboboxContext,
} from '@ariakit/react/combobox'
import { clsx } from 'clsx'
import { Search, X } from 'lucide-react'
import type { ReactNode } from 'react'
import { analyticsExclusion } from '@/shared/ui/analytics-exclusion'
import { Button } from '@/shared/ui/controls/button'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import { russianPlural } from '@/shared/ui/text/russian-plural'

const people = { one: 'пользователь', few: 'пользователя', many: 'пользователей' }

export {
  ComboboxItem as SearchComboboxOption,
  ComboboxList as SearchComboboxList,
} from '@ariakit/react/combobox'

interface SearchComboboxFieldProps extends ComboboxProps {
  store: ComboboxStore
  isSearching: boolean
}

/** The search field, with a button that empties it and puts the focus back into the field. */
export function SearchComboboxField(props: SearchComboboxFieldProps) {
  const { store, isSearching, className, disabled = false, ...input } = props
  return (
    <ComboboxAnchor store={store} className={clsx('search', className)}>
      <PendingIcon icon={Search} pending={isSearching} />
      <Combobox type="text" {...input} store={store} disabled={disabled} />
      <ComboboxCancel
        store={store}
        hideWhenEmpty
        disabled={disabled}
        aria-label="Очистить поиск"
        render={<Button variant="ghost" size="icon" className="-mr-2.5 size-9 min-h-9" />}
      >
        <X className="icon" />
      </ComboboxCancel>
    </ComboboxAnchor>
  )
}

interface SearchPopoverProps {
  store: ComboboxStore
  label: string
  children: ReactNode
  className?: string | undefined
  /** Off while what it shows may only be left on purpose. */
  dismissible?: boolean | undefined
}

/** What a search has found, under its field. The keyboard's focus stays in the field. */
export function SearchPopover(props: SearchPopoverProps) {
  const { store, label, children, className, dismissible = true } = props
  return (
    <ComboboxPopover
      store={store}
      role="dialog"
      aria-label={label}
      className={clsx('menu finds', analyticsExclusion, className)}
      portal
      fixed
      unmountOnHide
      gutter={8}
      overflowPadding={16}
      autoFocusOnShow={false}
      autoFocusOnHide={false}
      hideOnInteractOutside={dismissible}
      hideOnEscape={(event) => {
        // What lies under the finds, the phone's panel say, stays open; and Android's back button learns
        // that something has taken its key.
        event.preventDefault()
        event.stopPropagation()
        return dismissible
      }}
    >
      {children}
    </ComboboxPopover>
  )
}

/** A line among the finds: what the search is doing, or that there are none. */
export function SearchNotice({ children }: { children: string }) {
  return (
    <p role="status" className="menu-label text-muted-foreground">
      {children}
    </p>
  )
}

interface FoundCountProps {
  titles: number
  users?: number
}

/** Says to those who don't see the finds how many there are. */
export function ResultCountAnnouncement({ titles, users = 0 }: FoundCountProps) {
  const finds = [
    titles > 0 && `${titles} аниме`,
    users > 0 && `${users} ${russianPlural(users, people)}`,
  ].filter(Boolean)
  return (
    <p role="status" className="sr-only">
      {finds.length > 0 && `Найдено: ${finds.join(', ')}`}
    </p>
  )
}

/** Gives the focus back to the field: the button disappears with its press. */
export function SearchRetryRow({ message, onRetry }: { message: string; onRetry: () => void }) {
  const combobox = useComboboxContext()
  const repeat = () => {
    onRetry()
    combobox?.getState().baseElement?.focus()
  }
  return <RetryAlert message={message} onRetry={repeat} />
}

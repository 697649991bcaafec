/*
 * Provides the shared parts of the search boxes: field, popover, list, notices and retry row,
 * built on Ariakit's combobox. The caller creates one store and passes it to the field and the
 * popover, which keeps the typed text, the open state and the active row in step. Parts inside the
 * popover can read that store from context. Running searches and choosing results is left to the
 * callers.
 */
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

/**
 * Russian needs three forms after a number: 1 пользователь, 2 пользователя, 5 пользователей. The
 * word "аниме" does not change, so titles need no such table.
 */
const people = { one: 'пользователь', few: 'пользователя', many: 'пользователей' }

export {
  ComboboxItem as SearchComboboxOption,
  ComboboxList as SearchComboboxList,
} from '@ariakit/react/combobox'

interface SearchComboboxFieldProps extends ComboboxProps {
  store: ComboboxStore
  isSearching: boolean
}

export function SearchComboboxField(props: SearchComboboxFieldProps) {
  // `disabled` is taken out so that it reaches both the input and the clear button.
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
  /** Whether Escape and a press outside close it. */
  dismissible?: boolean | undefined
}

/** The search results below the field. The focus stays in the field. */
export function SearchPopover(props: SearchPopoverProps) {
  const { store, label, children, className, dismissible = true } = props
  // The portal moves the popover out of its parent in the DOM, so the parent's clipping does not
  // cut it off. Content is unmounted on hiding, so local state inside it is lost at each close.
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
        // Escape closes only this popover, not the menu below it, and Android's back button learns that the key was
        // handled.
        event.preventDefault()
        event.stopPropagation()
        // The key press is consumed in either case; this value only decides whether the popover
        // hides.
        return dismissible
      }}
    >
      {children}
    </ComboboxPopover>
  )
}

/** The state of the search, or that there are no results. */
export function SearchNotice({ children }: { children: string }) {
  return (
    <p role="status" className="menu-label text-muted-foreground">
      {children}
    </p>
  )
}

interface ResultCountAnnouncementProps {
  titles: number
  users?: number
}

export function ResultCountAnnouncement({ titles, users = 0 }: ResultCountAnnouncementProps) {
  // Empty groups are left out: 2 titles and 5 users give "Найдено: 2 аниме, 5 пользователей",
  // while 2 titles alone give "Найдено: 2 аниме".
  const results = [
    titles > 0 && `${titles} аниме`,
    users > 0 && `${users} ${russianPlural(users, people)}`,
  ].filter(Boolean)
  // The paragraph stays in the page without results, because screen readers announce changes more
  // reliably in a status region that already exists.
  return (
    <p role="status" className="sr-only">
      {results.length > 0 && `Найдено: ${results.join(', ')}`}
    </p>
  )
}

/** Moves the focus to the field, because the button is removed. */
export function SearchRetryRow({ message, onRetry }: { message: string; onRetry: () => void }) {
  // Comes from the surrounding Ariakit component. Outside of one it is undefined, and the retry
  // then runs without moving the focus.
  const combobox = useComboboxContext()
  const retry = () => {
    onRetry()
    combobox?.getState().baseElement?.focus()
  }
  return <RetryAlert message={message} onRetry={retry} />
}

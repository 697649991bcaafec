import { ComboboxPopover, type ComboboxStore } from '@ariakit/react/combobox'
import type { ReactNode } from 'react'
import { mergeClassNames } from '@/shared/ui/class-names'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { unrecorded } from '@/shared/ui/unrecorded'

export {
  Combobox as SearchComboboxInput,
  ComboboxAnchor as SearchComboboxAnchor,
  ComboboxCancel as SearchComboboxCancel,
  ComboboxItem as SearchComboboxOption,
  ComboboxList as SearchComboboxList,
} from '@ariakit/react/combobox'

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
      className={mergeClassNames('menu finds', unrecorded, className)}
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

export function SearchRetryRow(props: { message: string; onRetry: () => void }) {
  return <RetryAlert {...props} />
}

import { Search } from 'lucide-react'
import {
  type ComponentProps,
  type ReactNode,
  useCallback,
  useEffect,
  useRef,
  useState,
} from 'react'
import type { PlainSearchInput } from '@/catalog/search/global-search-panel'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import { onDemand, useLazyPart } from '@/shared/ui/on-demand/on-demand'
import { preserveSearchText, restoreSearchText } from './preserve-search-text'

const search = onDemand(() => import('@/catalog/search/global-search-panel'))

/**
 * The search for anime and users, in the header or in the mobile menu. It starts as a plain input that works before the
 * scripts have loaded. The search itself is lazily loaded on first use, and takes over the text.
 */
export function HeaderSearch() {
  const plainInput = useRef<PlainSearchInput>({ field: null, isEnterPressed: false })
  const [isPlain, setPlain] = useState(() => search.current() === undefined)
  const [isNeeded, setNeeded] = useState(false)
  const { loaded, failure, tryAgain } = useLazyPart(search, isNeeded, () =>
    preserveSearchText(plainInput.current.field),
  )
  // A new function on each render would be called with null just when the search reads the field.
  const setField = useCallback((field: HTMLInputElement | null) => {
    plainInput.current.field = field
  }, [])
  const resetEnter = () => {
    plainInput.current.isEnterPressed = false
  }
  useEffect(() => {
    const { field } = plainInput.current
    if (!field) return
    restoreSearchText(field)
    // The viewer has started to type before hydration.
    if (field.value !== '' || field === document.activeElement) setNeeded(true)
  }, [])
  useEffect(() => {
    // Captures the key before React does, which may replace the plain input at that moment.
    const recordEnter = ({ key, target }: KeyboardEvent) => {
      if (target === plainInput.current.field) plainInput.current.isEnterPressed = key === 'Enter'
    }
    addEventListener('keydown', recordEnter, true)
    return () => removeEventListener('keydown', recordEnter, true)
  }, [])

  return (
    <ErrorBoundary fallback={(reload) => <SearchError tryAgain={reload} />}>
      {loaded && (
        <loaded.GlobalSearchPanel plainInput={plainInput} onTakeOver={() => setPlain(false)} />
      )}
      {isPlain && (
        <PlainSearchField
          isLoading={isNeeded && !failure}
          ref={setField}
          onFocus={() => setNeeded(true)}
          onInput={resetEnter}
          onBlur={resetEnter}
        >
          {failure && <SearchError tryAgain={tryAgain} />}
        </PlainSearchField>
      )}
    </ErrorBoundary>
  )
}

interface PlainSearchFieldProps extends ComponentProps<'input'> {
  isLoading: boolean
  children: ReactNode
}

/** Looks like the input of the search, which replaces it. */
function PlainSearchField({ isLoading, children, ...input }: PlainSearchFieldProps) {
  return (
    <div className="search min-w-0 noscript:hidden">
      <PendingIcon icon={Search} pending={isLoading} />
      <input
        {...input}
        type="text"
        role="combobox"
        aria-expanded={false}
        aria-haspopup="dialog"
        autoComplete="off"
        enterKeyHint="search"
        aria-label="Поиск аниме и пользователей"
        placeholder="Поиск..."
      />
      <span role="status" className="sr-only">
        {isLoading && 'Загрузка поиска…'}
      </span>
      {children}
    </div>
  )
}

function SearchError({ tryAgain }: { tryAgain: () => void }) {
  return (
    <>
      <span role="alert" className="min-w-0 truncate text-sm">
        Поиск не загрузился
      </span>
      <button type="button" className="link min-h-11 text-sm" onClick={tryAgain}>
        Повторить
      </button>
    </>
  )
}

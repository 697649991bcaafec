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
 * The search of anime and people, in the bar or in the phone's panel. One can type from the first byte on: the search
 * itself loads at the first press or key, and goes on with what has been typed.
 */
export function HeaderSearch() {
  const typed = useRef<PlainSearchInput>({ field: null, isEnterPressed: false })
  const [isPlain, setPlain] = useState(() => search.current() === undefined)
  const [isWanted, setWanted] = useState(false)
  const { loaded, failure, tryAgain } = useLazyPart(search, isWanted, () =>
    preserveSearchText(typed.current.field),
  )
  // Made once: a new function would be given null just when the search takes the field over.
  const holdField = useCallback((field: HTMLInputElement | null) => {
    typed.current.field = field
  }, [])
  const forgetEnter = () => {
    typed.current.isEnterPressed = false
  }
  useEffect(() => {
    const { field } = typed.current
    if (!field) return
    restoreSearchText(field)
    // The viewer has begun to type before this script was there.
    if (field.value !== '' || field === document.activeElement) setWanted(true)
  }, [])
  useEffect(() => {
    // Heard before React hears of the key: at that moment it may put the search in the field's place.
    const noteEnter = ({ key, target }: KeyboardEvent) => {
      if (target === typed.current.field) typed.current.isEnterPressed = key === 'Enter'
    }
    addEventListener('keydown', noteEnter, true)
    return () => removeEventListener('keydown', noteEnter, true)
  }, [])

  return (
    <ErrorBoundary fallback={(reload) => <SearchProblem tryAgain={reload} />}>
      {loaded && <loaded.GlobalSearchPanel plainInput={typed} onTakeOver={() => setPlain(false)} />}
      {isPlain && (
        <PlainField
          isLoading={isWanted && !failure}
          ref={holdField}
          onFocus={() => setWanted(true)}
          onInput={forgetEnter}
          onBlur={forgetEnter}
        >
          {failure && <SearchProblem tryAgain={tryAgain} />}
        </PlainField>
      )}
    </ErrorBoundary>
  )
}

interface PlainFieldProps extends ComponentProps<'input'> {
  isLoading: boolean
  children: ReactNode
}

/** Looks like the search's own field, which takes its place. */
function PlainField({ isLoading, children, ...input }: PlainFieldProps) {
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

function SearchProblem({ tryAgain }: { tryAgain: () => void }) {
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

import {
  createContext,
  type ReactNode,
  startTransition,
  useCallback,
  useContext,
  useLayoutEffect,
  useMemo,
  useState,
} from 'react'
import { onDemand, useOnDemand } from '../on-demand/on-demand'
import { safeLocalStorage } from '../safe-local-storage'
import { applyTheme, defaultThemeId, isThemeId, type ThemeId, themeStorageKey } from './themes'

const failureDialog = onDemand(() => import('./theme-save-failure-dialog'))

export type ThemeState =
  | { status: 'loading'; theme: ThemeId }
  /** Kept in "memory", a choice lasts until the page is left. */
  | { status: 'ready'; theme: ThemeId; persistence: 'local' | 'memory' }
  | { status: 'error'; theme: ThemeId; error: unknown }

type ThemeChoice = ThemeState & { setTheme: (theme: ThemeId) => void }

export class ThemePreferenceError extends Error {
  override readonly name = 'ThemePreferenceError'

  constructor() {
    super('Stored Vantik theme is invalid')
  }
}

/** The state after using the browser's storage. When that fails, the theme stays as it was. */
function afterStorage(before: ThemeId, store: () => ThemeId): ThemeState {
  try {
    return { status: 'ready', theme: store(), persistence: 'local' }
  } catch (error) {
    return { status: 'error', theme: before, error }
  }
}

function readTheme(): ThemeId {
  const stored = safeLocalStorage().getItem(themeStorageKey)
  if (stored === null) return defaultThemeId
  if (!isThemeId(stored)) throw new ThemePreferenceError()
  return stored
}

function writeTheme(theme: ThemeId): ThemeId {
  safeLocalStorage().setItem(themeStorageKey, theme)
  return theme
}

function forgetTheme(): ThemeId {
  safeLocalStorage().removeItem(themeStorageKey)
  return defaultThemeId
}

export const ThemeContext = createContext<ThemeChoice | null>(null)

export function useTheme(): ThemeChoice {
  const choice = useContext(ThemeContext)
  if (!choice) throw new Error('useTheme must be used within ThemeProvider')
  return choice
}

export function ThemeProvider({ children }: { children: ReactNode }) {
  const [state, setState] = useState<ThemeState>({ status: 'loading', theme: defaultThemeId })
  const { status, theme } = state

  // Before the browser paints, so that no picture of the other theme is shown or loaded first.
  useLayoutEffect(() => {
    const read = afterStorage(defaultThemeId, readTheme)
    // React takes a page of the server's over in small steps, as long as nothing in it has to change at once.
    if (read.theme === defaultThemeId) startTransition(() => setState(read))
    else setState(read)
  }, [])
  useLayoutEffect(() => {
    // Until the choice is read, the document keeps what the start page's own script gave it.
    if (status !== 'loading') applyTheme(theme)
  }, [status, theme])

  const setTheme = useCallback(
    (next: ThemeId) => {
      if (state.status !== 'ready') return
      if (state.persistence === 'memory') setState({ ...state, theme: next })
      else setState(afterStorage(state.theme, () => writeTheme(next)))
    },
    [state],
  )
  const choice = useMemo(() => ({ ...state, setTheme }), [state, setTheme])
  const continueInMemory = () => setState({ status: 'ready', theme, persistence: 'memory' })
  const loaded = useOnDemand(failureDialog, status === 'error', continueInMemory)
  return (
    <ThemeContext value={choice}>
      {children}
      {loaded && status === 'error' && (
        <loaded.ThemeSaveFailureDialog
          onRetry={() => setState(afterStorage(theme, readTheme))}
          onReset={() => setState(afterStorage(theme, forgetTheme))}
          onContinue={continueInMemory}
        />
      )}
    </ThemeContext>
  )
}

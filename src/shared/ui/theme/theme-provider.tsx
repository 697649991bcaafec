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

const saveFailureDialog = onDemand(() => import('./theme-save-failure-dialog'))

export type ThemeState =
  | { status: 'loading'; theme: ThemeId }
  /** With "memory", the choice is lost on the next page load. */
  | { status: 'ready'; theme: ThemeId; persistence: 'local' | 'memory' }
  | { status: 'error'; theme: ThemeId; error: unknown }

type ThemeChoice = ThemeState & { setTheme: (theme: ThemeId) => void }

export class ThemePreferenceError extends Error {
  override readonly name = 'ThemePreferenceError'

  constructor() {
    super('Stored Vantik theme is invalid')
  }
}

/** Runs a storage operation. If it fails, the theme stays as it was. */
function withStorage(previous: ThemeId, operation: () => ThemeId): ThemeState {
  try {
    return { status: 'ready', theme: operation(), persistence: 'local' }
  } catch (error) {
    return { status: 'error', theme: previous, error }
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

function resetTheme(): ThemeId {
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

  // Before the first paint, so that no image of the other theme is shown or loaded.
  useLayoutEffect(() => {
    const stored = withStorage(defaultThemeId, readTheme)
    // A synchronous update would make React hydrate the whole page in one long task.
    if (stored.theme === defaultThemeId) startTransition(() => setState(stored))
    else setState(stored)
  }, [])
  useLayoutEffect(() => {
    // Until then, the document keeps the theme set by the inline script of `index.html`.
    if (status !== 'loading') applyTheme(theme)
  }, [status, theme])

  const setTheme = useCallback(
    (next: ThemeId) => {
      if (state.status !== 'ready') return
      if (state.persistence === 'memory') setState({ ...state, theme: next })
      else setState(withStorage(state.theme, () => writeTheme(next)))
    },
    [state],
  )
  const choice = useMemo(() => ({ ...state, setTheme }), [state, setTheme])
  const continueInMemory = () => setState({ status: 'ready', theme, persistence: 'memory' })
  const loaded = useOnDemand(saveFailureDialog, status === 'error', continueInMemory)
  return (
    <ThemeContext value={choice}>
      {children}
      {loaded && status === 'error' && (
        <loaded.ThemeSaveFailureDialog
          onRetry={() => setState(withStorage(theme, readTheme))}
          onReset={() => setState(withStorage(theme, resetTheme))}
          onContinue={continueInMemory}
        />
      )}
    </ThemeContext>
  )
}

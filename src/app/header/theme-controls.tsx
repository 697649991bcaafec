import { clsx } from 'clsx'
import { Palette } from 'lucide-react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button, PlainButton } from '@/shared/ui/controls/button'
import { useTheme } from '@/shared/ui/theme/theme-provider'
import { siteThemes } from '@/shared/ui/theme/themes'

function useThemeToggle() {
  const { status, theme, setTheme } = useTheme()
  const { toggleLabel, next } = siteThemes[theme]
  return { label: toggleLabel, disabled: status !== 'ready', onClick: () => setTheme(next) }
}

/**
 * In the header. Its position depends on the controls for signed-in viewers, so it appears after the session check, or
 * after two seconds (`late-theme`).
 */
export function ThemeButton() {
  const { status } = useAuthSession()
  const { label, ...control } = useThemeToggle()
  return (
    <Button
      {...control}
      variant="ghost"
      size="icon"
      title={label}
      aria-label={label}
      className={clsx('max-sm:hidden', status === 'loading' && 'late-theme')}
    >
      <Palette className="icon" />
    </Button>
  )
}

/** In the mobile menu. */
export function ThemeMenuItem() {
  const { label, ...control } = useThemeToggle()
  return (
    <PlainButton
      {...control}
      className="section-item w-full text-left aria-disabled:opacity-50 sm:hidden"
    >
      <Palette className="icon" />
      <b>{label}</b>
      <span className="type-meta">Изменить оформление Vantik</span>
    </PlainButton>
  )
}

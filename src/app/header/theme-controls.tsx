import { clsx } from 'clsx'
import { Palette } from 'lucide-react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button, PlainButton } from '@/shared/ui/controls/button'
import { useTheme } from '@/shared/ui/theme/theme-provider'
import { siteThemes } from '@/shared/ui/theme/themes'

/** What a control that leads to the other theme needs. */
function useThemeSwitch() {
  const { status, theme, setTheme } = useTheme()
  const { toggleLabel, next } = siteThemes[theme]
  return { label: toggleLabel, disabled: status !== 'ready', onClick: () => setTheme(next) }
}

/**
 * In the header's bar. What stands beside it depends on the viewer: it comes with that, instead of making room for it,
 * but doesn't wait for long.
 */
export function ThemeButton() {
  const { status } = useAuthSession()
  const { label, ...control } = useThemeSwitch()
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

/** In the phone's panel, where there is room for words. */
export function ThemeMenuItem() {
  const { label, ...control } = useThemeSwitch()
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

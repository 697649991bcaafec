/*
 * Shows the theme switch, an admin badge and the account menu for a guest and for a signed-in
 * user. The sessions are plain objects handed down through AuthSessionContext, so both menu forms
 * appear without a real sign-in. The theme button is independent of them and works through the
 * theme provider around the gallery.
 */
import { sampleAccount } from '@/shared/contracts/profile-sample'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { AccountMenu } from '@/shared/identity/account-menu'
import { UserBadges } from '@/shared/identity/user-badges'
import { type AuthSession, AuthSessionContext } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { useTheme } from '@/shared/ui/theme/theme-provider'
import { siteThemes } from '@/shared/ui/theme/themes'

export const order = 75

/**
 * Inert actions spread into both sessions: logging out resolves but leaves the session object as
 * it was.
 */
const rest = {
  exchangeCode: async () => null,
  logout: async () => {},
  acceptProfile: () => {},
}
const person: AccountProfileResponse = {
  ...sampleAccount(),
  name: 'Мика',
  avatar_frame: '/profile-cosmetics/shop/frames/secret-02.png',
  name_color: 'mythical_01',
  badges: ['admin'],
  is_admin: true,
}
/**
 * The status serves as the React key below, so it must differ between entries.
 */
const sessions: AuthSession[] = [
  { status: 'guest', user: null, ...rest },
  { status: 'authenticated', user: person, ...rest },
]

export default function Account() {
  return (
    <section>
      <SectionHeader title="Аккаунт и тема" />
      <div className="line">
        <ThemeButton />
        <UserBadges badges={['admin']} />
        {sessions.map((session) => (
          <AuthSessionContext key={session.status} value={session}>
            <AccountMenu />
            <AccountMenu compact />
          </AuthSessionContext>
        ))}
      </div>
    </section>
  )
}

function ThemeButton() {
  // The entry for the current theme supplies both the label and the theme to switch to, so they
  // cannot disagree.
  const { theme, status, setTheme } = useTheme()
  const { next, toggleLabel } = siteThemes[theme]
  return (
    <Button variant="secondary" disabled={status !== 'ready'} onClick={() => setTheme(next)}>
      {toggleLabel}
    </Button>
  )
}

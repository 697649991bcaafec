import { useState } from 'react'
import { AppError } from '@/shared/api/errors/api-errors'
import { withErrorTitle } from '@/shared/api/errors/toast-error'
import { withoutToast } from '@/shared/api/http/request-options'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { socialKeys } from '@/shared/api/queries/query-keys'
import type { AccountProfileResponse, AuthProviderKind } from '@/shared/contracts/profiles.contract'
import { unlinkAuthProvider } from '@/shared/identity/profile-api'
import { startGoogleAuth } from '@/shared/session/sign-in/google-auth'
import { useTelegramLogin } from '@/shared/session/sign-in/use-telegram-login'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toasts/toast'

export const authProviderLabels: Readonly<Record<AuthProviderKind, string>> = {
  google: 'Google',
  telegram: 'Telegram',
}

/** Links and unlinks sign-in providers, one at a time. */
export function useAccountLinking(user: AccountProfileResponse) {
  const { acceptProfile } = useAuthSession()
  const telegram = useTelegramLogin('link')
  const { run, pending } = useScopedOperation(user.id, {
    refresh: (client) => invalidateQueries(client, { queryKey: socialKeys.all }),
  })
  const [unlinking, setUnlinking] = useState<AuthProviderKind | null>(null)
  const isWaitingForBot = telegram.state.status === 'waiting'
  const isLinkingTelegram = ['initializing', 'exchanging'].includes(telegram.state.status)
  const busy = pending || isWaitingForBot || isLinkingTelegram

  async function unlink(provider: AuthProviderKind, signal: AbortSignal) {
    const profile = await unlinkAuthProvider(provider, withoutToast({ signal }))
    if (profile.id !== user.id) {
      throw new AppError('UNAUTHORIZED', 'Authentication session changed', 401)
    }
    acceptProfile(profile)
  }

  return {
    busy,
    /** The editor can be closed while the Telegram bot awaits confirmation. */
    blocksDismissal: pending || isLinkingTelegram,
    telegramState: telegram.state,
    isGooglePending: pending && unlinking === null,
    unlinking: pending ? unlinking : null,
    linkGoogle() {
      setUnlinking(null)
      void run((_signal, unmountSignal) =>
        withErrorTitle('Не удалось начать привязку Google', startGoogleAuth('link', unmountSignal)),
      )
    },
    linkTelegram: telegram.startAuth,
    cancelTelegram: telegram.cancelAuth,
    unlink(provider: AuthProviderKind) {
      setUnlinking(provider)
      void run(
        (signal) =>
          withErrorTitle('Не удалось подтвердить отвязку аккаунта', unlink(provider, signal)),
        () => toast.success(`${authProviderLabels[provider]} отвязан`),
      )
    },
  }
}

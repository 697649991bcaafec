/*
 * Turns a link that opened the app into a navigation within it. A link passes a check of its
 * scheme, then of its whole address, before its parameters are parsed and handed to the login or
 * callback page. Errors on the way end in a toast.
 */
import { toastError } from '@/shared/api/errors/toast-error'
import { Browser } from '@/shared/api/native/capacitor-plugins'
import { shellPlatform } from '@/shared/api/native/platform'
import { authConfig } from '@/shared/contracts/tables/auth'
import { parseAuthorizationCallback } from '@/shared/session/sign-in/authorization-callback'
import { cancelNativeAuth } from '@/shared/session/sign-in/google-auth'
import { toast } from '@/shared/ui/toasts/toast'

const { nativeCallbackUri } = authConfig

/**
 * Handles links that open the app: the callbacks of a Google sign-in. The shell may report the same link twice, as the
 * launch URL and as an opened one.
 */
export function deepLinkHandler(replacePage: (path: string) => void, signal: AbortSignal) {
  let lastCode: string | undefined

  const open = async (link: string) => {
    if (signal.aborted) return
    const url = new URL(link)
    if (url.protocol !== new URL(nativeCallbackUri).protocol) return
    // Only the query may differ from the configured address: another path or a fragment fails
    // here.
    if (url.href !== nativeCallbackUri + url.search) {
      throw new TypeError('Invalid native authorization callback URI')
    }
    const callback = parseAuthorizationCallback(url.searchParams)
    if ('code' in callback) {
      if (callback.code === lastCode) return
      // Noted before the first await, so a second report that arrives while the browser is closing
      // already finds the code.
      lastCode = callback.code
    }
    if (shellPlatform() === 'ios') await Browser.close().catch(toastError)
    // The signal may have aborted while the browser was closing.
    if (signal.aborted) return

    const query = new URLSearchParams(callback)
    if ('error' in callback) {
      cancelNativeAuth()
      toast.error('Вход через Google не завершён. Попробуйте снова.')
      replacePage(`/login?${query}`)
    } else {
      replacePage(`/auth/callback?${query}`)
    }
  }
  return (link: string) => {
    open(link).catch(toastError)
  }
}

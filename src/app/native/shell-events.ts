import { focusManager } from '@tanstack/react-query'
import { toastError } from '@/shared/api/errors/toast-error'
import { App, StatusBar } from '@/shared/api/native/capacitor-plugins'
import { shellPlatform } from '@/shared/api/native/platform'
import { isNativeAuthPending } from '@/shared/session/sign-in/google-auth'
import { deepLinkHandler } from './deep-links'

interface PageHistory {
  replacePage: (address: string) => void
  goBack: () => void
}

/** Until the signal fires. Whatever the shell fails at is said in a toast, and the rest goes on. */
export function handleShellEvents(history: PageHistory, signal: AbortSignal): void {
  if (signal.aborted) return
  giveScreenToVideo(signal)
  document.addEventListener('play', keepSilentInBackground, { capture: true, signal })

  const openLink = deepLinkHandler(history.replacePage, signal)
  listen(
    App.addListener('appUrlOpen', ({ url }) => openLink(url)),
    signal,
  )
  listen(
    App.addListener('appStateChange', ({ isActive }) => followActivity(isActive, signal)),
    signal,
  )
  signal.addEventListener('abort', () => focusManager.setFocused(undefined))
  if (shellPlatform() === 'android') {
    listen(
      App.addListener('backButton', ({ canGoBack }) => {
        if (!signal.aborted) pressBack(canGoBack, history).catch(toastError)
      }),
      signal,
    )
  }
  // The shell names the address that it was launched with as long as it runs, and Android launches it with an old one
  // again: only who is signing in has a use for it.
  if (isNativeAuthPending()) {
    App.getLaunchUrl()
      .then((launch) => launch && openLink(launch.url))
      .catch(toastError)
  }
}

function listen(registration: Promise<{ remove: () => Promise<void> }>, signal: AbortSignal): void {
  registration
    .then((listener) => {
      const remove = () => listener.remove().catch(toastError)
      if (signal.aborted) return remove()
      signal.addEventListener('abort', remove)
      return undefined
    })
    .catch(toastError)
}

function giveScreenToVideo(signal: AbortSignal): void {
  const showStatusBar = () => StatusBar.show().catch(toastError)
  const adapt = () =>
    document.fullscreenElement ? StatusBar.hide().catch(toastError) : showStatusBar()
  document.addEventListener('fullscreenchange', adapt, { signal })
  signal.addEventListener('abort', showStatusBar)
}

function followActivity(isActive: boolean, signal: AbortSignal): void {
  if (signal.aborted) return
  focusManager.setFocused(isActive)
  if (isActive) return
  for (const video of document.querySelectorAll('video')) video.pause()
}

/** A television may hand its film back to the phone in a pocket, and a watch room plays on without its viewer. */
function keepSilentInBackground({ target }: Event): void {
  if (!focusManager.isFocused()) (target as HTMLMediaElement).pause()
}

/** Closes what is open, or else goes back, or else leaves the app. */
async function pressBack(canGoBack: boolean, history: PageHistory): Promise<void> {
  if (document.fullscreenElement) return document.exitFullscreen()
  if (closeWhatIsOpen()) return
  if (canGoBack) history.goBack()
  else await App.minimizeApp()
}

/** False when nothing takes the press, or only a dialog that can't be closed and leaves the way back free. */
function closeWhatIsOpen(): boolean {
  if (document.querySelector('[data-way-back=free]')) return false
  const key = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true })
  return !(document.activeElement ?? document).dispatchEvent(key)
}

import { focusManager } from '@tanstack/react-query'
import { toastError } from '@/shared/api/errors/toast-error'
import { App, StatusBar } from '@/shared/api/native/capacitor-plugins'
import { shellPlatform } from '@/shared/api/native/platform'
import { isNativeAuthPending } from '@/shared/session/sign-in/google-auth'
import { deepLinkHandler } from './deep-links'

interface AppNavigation {
  replacePage: (path: string) => void
  goBack: () => void
}

/** Handles the back button, the status bar, deep links and pausing in the background, until the signal aborts. */
export function handleShellEvents(navigation: AppNavigation, signal: AbortSignal): void {
  if (signal.aborted) return
  hideStatusBarInFullscreen(signal)
  document.addEventListener('play', pauseInBackground, { capture: true, signal })

  const openLink = deepLinkHandler(navigation.replacePage, signal)
  addShellListener(
    App.addListener('appUrlOpen', ({ url }) => openLink(url)),
    signal,
  )
  addShellListener(
    App.addListener('appStateChange', ({ isActive }) => handleActivityChange(isActive, signal)),
    signal,
  )
  signal.addEventListener('abort', () => focusManager.setFocused(undefined))
  if (shellPlatform() === 'android') {
    addShellListener(
      App.addListener('backButton', ({ canGoBack }) => {
        if (!signal.aborted) handleBackButton(canGoBack, navigation).catch(toastError)
      }),
      signal,
    )
  }
  // Android may report the URL of an earlier launch again, so it only counts while a sign-in is pending.
  if (isNativeAuthPending()) {
    App.getLaunchUrl()
      .then((launch) => launch && openLink(launch.url))
      .catch(toastError)
  }
}

function addShellListener(
  registration: Promise<{ remove: () => Promise<void> }>,
  signal: AbortSignal,
): void {
  registration
    .then((listener) => {
      const remove = () => listener.remove().catch(toastError)
      if (signal.aborted) return remove()
      signal.addEventListener('abort', remove)
      return undefined
    })
    .catch(toastError)
}

function hideStatusBarInFullscreen(signal: AbortSignal): void {
  const showStatusBar = () => StatusBar.show().catch(toastError)
  const updateStatusBar = () =>
    document.fullscreenElement ? StatusBar.hide().catch(toastError) : showStatusBar()
  document.addEventListener('fullscreenchange', updateStatusBar, { signal })
  signal.addEventListener('abort', showStatusBar)
}

function handleActivityChange(isActive: boolean, signal: AbortSignal): void {
  if (signal.aborted) return
  focusManager.setFocused(isActive)
  if (isActive) return
  for (const video of document.querySelectorAll('video')) video.pause()
}

/** In the background, a cast device may return playback to the phone, or a watch room may start it. */
function pauseInBackground({ target }: Event): void {
  if (!focusManager.isFocused()) (target as HTMLMediaElement).pause()
}

async function handleBackButton(canGoBack: boolean, navigation: AppNavigation): Promise<void> {
  if (document.fullscreenElement) return document.exitFullscreen()
  if (closeTopOverlay()) return
  if (canGoBack) navigation.goBack()
  else await App.minimizeApp()
}

/** False when no overlay is open, or only a dialog that can't be closed but allows back navigation. */
function closeTopOverlay(): boolean {
  if (document.querySelector('[data-way-back=free]')) return false
  const key = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true })
  return !(document.activeElement ?? document).dispatchEvent(key)
}

import { FullscreenFailedError, init, miniApp, themeParams, viewport } from '@tma.js/sdk'
import { launchParameters } from '@/shared/session/telegram-mini-app'
import { toast } from '@/shared/ui/toasts/toast'
import { withTimeout } from '@/shared/utils/with-timeout'

/** Initializes the Telegram Mini App: theme, safe areas and fullscreen. */
export async function bootstrapTelegramApp(): Promise<void> {
  if (!initSdk()) return
  miniApp.mount()
  themeParams.mount()
  miniApp.bindCssVars()
  themeParams.bindCssVars()
  bindSafeAreas()
  const measured = viewport.mount().then(
    () => true,
    () => false,
  )
  // Some Telegram clients never report their viewport.
  await withTimeout(measured)
  miniApp.ready()
  viewport.expand()
  // A late report is used all the same.
  void measured.then((isKnown) => isKnown && enterFullscreen())
}

/**
 * The SDK reads the launch parameters from the URL's hash, and rejects all of them for a single unknown value: it gets
 * only those that it needs. Afterwards the hash is removed, because its credentials must not end up in copied links.
 */
function initSdk(): boolean {
  const urlWithoutHash = location.pathname + location.search
  const launch = new URLSearchParams({ tgWebAppThemeParams: JSON.stringify(validThemeColors()) })
  for (const name of ['tgWebAppVersion', 'tgWebAppPlatform', 'tgWebAppFullscreen']) {
    const value = launchParameters?.get(name)
    if (value) launch.set(name, value)
  }
  history.replaceState(history.state, '', `${urlWithoutHash}#${launch}`)
  try {
    init()
    return true
  } catch (error) {
    // The SDK needs session storage, which may be blocked in an iframe.
    if (error instanceof DOMException) return false
    throw error
  } finally {
    history.replaceState(history.state, '', urlWithoutHash)
  }
}

function validThemeColors(): Record<string, unknown> {
  try {
    const colors = Object.entries(JSON.parse(launchParameters?.get('tgWebAppThemeParams') ?? ''))
    return Object.fromEntries(
      colors.filter(([, color]) => /^#([\da-f]{2}){3,4}$/i.test(`${color}`)),
    )
  } catch {
    return {}
  }
}

function enterFullscreen(): void {
  viewport.bindCssVars()
  if (!viewport.isFullscreen() && viewport.requestFullscreen.isAvailable()) {
    viewport.requestFullscreen().catch(reportFullscreenError)
  }
}

/** In fullscreen, Telegram's own buttons lie over the page. */
function bindSafeAreas(): void {
  for (const side of ['top', 'right', 'bottom', 'left']) {
    const device = `var(--tg-viewport-safe-area-inset-${side}, 0px)`
    const buttons = `var(--tg-viewport-content-safe-area-inset-${side}, 0px)`
    document.documentElement.style.setProperty(`--app-safe-${side}`, `calc(${device} + ${buttons})`)
  }
}

function reportFullscreenError(error: unknown): void {
  if (FullscreenFailedError.is(error)) {
    toast.warning('Telegram не разрешил полноэкранный режим.')
    return
  }
  console.error(
    'Telegram fullscreen request failed',
    error instanceof Error ? error.name : typeof error,
  )
  toast.error('Не удалось включить полноэкранный режим Telegram.')
}

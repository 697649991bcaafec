import { FullscreenFailedError, init, miniApp, themeParams, viewport } from '@tma.js/sdk'
import { launchParameters } from '@/shared/session/telegram-mini-app'
import { toast } from '@/shared/ui/toasts/toast'
import { withTimeout } from '@/shared/utils/with-timeout'

/** Everything that the client does with Telegram's library; only a Mini App loads it. */
export async function bootstrapTelegramApp(): Promise<void> {
  if (!startLibrary()) return
  miniApp.mount()
  themeParams.mount()
  miniApp.bindCssVars()
  themeParams.bindCssVars()
  keepClearOfTelegram()
  const measured = viewport.mount().then(
    () => true,
    () => false,
  )
  // Some clients never say how large they are, or what their buttons cover.
  await withTimeout(measured)
  miniApp.ready()
  viewport.expand()
  // An answer that comes later is taken all the same.
  void measured.then((isKnown) => isKnown && fillScreen())
}

/**
 * The library reads from the address how Telegram has opened us, and refuses all of it for one value that it doesn't
 * know. So it finds there what it needs, and nothing else. Afterwards the address is empty: what signs the viewer in may
 * not travel along in links back to this page.
 */
function startLibrary(): boolean {
  const address = location.pathname + location.search
  const launch = new URLSearchParams({ tgWebAppThemeParams: JSON.stringify(knownColors()) })
  for (const name of ['tgWebAppVersion', 'tgWebAppPlatform', 'tgWebAppFullscreen']) {
    const value = launchParameters?.get(name)
    if (value) launch.set(name, value)
  }
  history.replaceState(history.state, '', `${address}#${launch}`)
  try {
    init()
    return true
  } catch (error) {
    // Without the session's storage, which a frame may be denied, the library does nothing.
    if (error instanceof DOMException) return false
    throw error
  } finally {
    history.replaceState(history.state, '', address)
  }
}

function knownColors(): Record<string, unknown> {
  try {
    const colors = Object.entries(JSON.parse(launchParameters?.get('tgWebAppThemeParams') ?? ''))
    return Object.fromEntries(
      colors.filter(([, color]) => /^#([\da-f]{2}){3,4}$/i.test(`${color}`)),
    )
  } catch {
    return {}
  }
}

function fillScreen(): void {
  viewport.bindCssVars()
  if (!viewport.isFullscreen() && viewport.requestFullscreen.isAvailable()) {
    viewport.requestFullscreen().catch(reportWindowed)
  }
}

/** Full screen puts Telegram's own buttons over the page; it says how much room they take. */
function keepClearOfTelegram(): void {
  for (const side of ['top', 'right', 'bottom', 'left']) {
    const device = `var(--tg-viewport-safe-area-inset-${side}, 0px)`
    const buttons = `var(--tg-viewport-content-safe-area-inset-${side}, 0px)`
    document.documentElement.style.setProperty(`--app-safe-${side}`, `calc(${device} + ${buttons})`)
  }
}

function reportWindowed(error: unknown): void {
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

import {
  bindMiniAppCssVars,
  bindThemeParamsCssVars,
  bindViewportCssVars,
  expandViewport,
  init,
  isFullscreen,
  isFullscreenFailedError,
  miniAppReady,
  mountMiniAppSync,
  mountThemeParamsSync,
  mountViewport,
  requestFullscreen,
} from '@telegram-apps/sdk'
import { toast } from '@/shared/ui/toast'

/** Everything that the client does with Telegram's library; only a Mini App loads it. */
export async function bootstrapTelegramApp(): Promise<void> {
  init()
  mountMiniAppSync()
  mountThemeParamsSync()
  const viewport = mountViewport()
  // Some clients never say how large they are.
  const isMeasured = await Promise.race([
    viewport.then(() => true),
    new Promise<false>((resolve) => setTimeout(() => resolve(false), 3000)),
  ])
  // What Telegram opened us with signs its user in: it may not travel along in links back to this page.
  history.replaceState(null, '', location.pathname + location.search)

  bindMiniAppCssVars()
  bindThemeParamsCssVars()
  keepClearOfTelegram()
  miniAppReady()
  if (isMeasured) fillScreen()
  else viewport.then(fillScreen, () => {})
}

function fillScreen(): void {
  bindViewportCssVars()
  expandViewport()
  if (!isFullscreen() && requestFullscreen.isAvailable()) {
    requestFullscreen().catch(reportWindowed)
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
  if (isFullscreenFailedError(error)) {
    toast.warning('Telegram не разрешил полноэкранный режим.')
    return
  }
  console.error(
    'Telegram fullscreen request failed',
    error instanceof Error ? error.name : typeof error,
  )
  toast.error('Не удалось включить полноэкранный режим Telegram.')
}

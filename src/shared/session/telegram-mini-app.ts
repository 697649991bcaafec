const storageKey = 'vantik-telegram-launch'

interface TelegramGlobals {
  TelegramWebviewProxy?: unknown
  external?: { notify?: unknown }
}

/** Telegram opens Mini Apps in its web view, or in a frame of its web client. */
function isInsideTelegram(): boolean {
  const { TelegramWebviewProxy, external } = window as unknown as TelegramGlobals
  return (
    TelegramWebviewProxy !== undefined ||
    typeof external?.notify === 'function' ||
    window.self !== window.top
  )
}

/** The last value of a parameter counts. Telegram appends its own, while the link itself may contain forged ones. */
function parseLaunchParameters(url: string): URLSearchParams | null {
  const all = new URLSearchParams(url.replace(/^[^?#]*/, '').replaceAll(/[?#]/g, '&'))
  const parameters = new URLSearchParams(Object.fromEntries(all))
  const required = ['tgWebAppVersion', 'tgWebAppPlatform']
  return required.every((name) => parameters.has(name)) ? parameters : null
}

/**
 * Only the first URL has the parameters, so session storage keeps them for reloads. They are ignored outside Telegram:
 * otherwise a forged link could sign its reader in as somebody else.
 */
function readLaunchParameters(): URLSearchParams | null {
  if (typeof window === 'undefined' || !isInsideTelegram()) return null
  const parameters = parseLaunchParameters(location.href)
  try {
    if (!parameters) return parseLaunchParameters(sessionStorage.getItem(storageKey) ?? '')
    sessionStorage.setItem(storageKey, `#${parameters}`)
  } catch {
    // Storage may be blocked in frames. After a reload the site behaves as outside Telegram.
  }
  return parameters
}

/** Null outside Telegram. */
export const launchParameters = readLaunchParameters()

export function isTelegramMiniApp(): boolean {
  return launchParameters !== null
}

/** Telegram's signed proof of who has opened the Mini App. */
export function miniAppInitData(): string | null {
  return launchParameters?.get('tgWebAppData') || null
}

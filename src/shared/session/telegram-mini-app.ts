const storageKey = 'vantik-telegram-launch'

interface TelegramSurroundings {
  TelegramWebviewProxy?: unknown
  external?: { notify?: unknown }
}

/** Telegram shows us in its own web view, or in a frame of its web client. */
function surroundedByTelegram(): boolean {
  const { TelegramWebviewProxy, external } = window as unknown as TelegramSurroundings
  return (
    TelegramWebviewProxy !== undefined ||
    typeof external?.notify === 'function' ||
    window.self !== window.top
  )
}

/**
 * Each parameter as it stands last. Telegram puts its own behind what the link held: in front, somebody else's may stand.
 */
function parametersOf(address: string): URLSearchParams | null {
  const all = new URLSearchParams(address.replace(/^[^?#]*/, '').replaceAll(/[?#]/g, '&'))
  const parameters = new URLSearchParams(Object.fromEntries(all))
  const always = ['tgWebAppVersion', 'tgWebAppPlatform']
  return always.every((name) => parameters.has(name)) ? parameters : null
}

/**
 * What Telegram opened us with. Only the first address has it, so a reload finds it in the session's storage.
 * The surroundings count too: a link that merely looks like Telegram's would sign its reader in as its writer.
 */
function readLaunchParameters(): URLSearchParams | null {
  if (typeof window === 'undefined' || !surroundedByTelegram()) return null
  const parameters = parametersOf(location.href)
  try {
    if (!parameters) return parametersOf(sessionStorage.getItem(storageKey) ?? '')
    sessionStorage.setItem(storageKey, `#${parameters}`)
  } catch {
    // A frame may be denied the storage. Then a reload makes a plain page of it.
  }
  return parameters
}

/** Null anywhere but inside Telegram. */
export const launchParameters = readLaunchParameters()

export function isTelegramMiniApp(): boolean {
  return launchParameters !== null
}

/** The signed text by which Telegram says who opened the Mini App. */
export function miniAppInitData(): string | null {
  return launchParameters?.get('tgWebAppData') || null
}

import type { BrowserContext } from 'playwright-core'

interface Client {
  version: string
  /** The client's theme colours; older clients send none. */
  theme: object | null
  fullscreen: ['fullscreen_changed' | 'fullscreen_failed', object]
  /** Leaves all requests unanswered until the page's `telegram.isSilent` is reset. */
  isSilent: boolean
  /** Whether its frame can use storage. */
  hasStorage: boolean
}

declare global {
  interface Window {
    telegram: { isSilent: boolean; requests: string[]; answerAll: () => void }
  }
}

/** The bridge that Telegram's web view adds to a page: it receives requests and responds with events. */
function installBridge({ fullscreen, isSilent, hasStorage }: Client): void {
  if (!hasStorage) {
    Object.defineProperty(window, 'sessionStorage', {
      get() {
        throw new DOMException('denied', 'SecurityError')
      },
    })
  }
  type Telegram = { WebView: { receiveEvent: (type: string, data: unknown) => void } }
  const insets = { top: 0, right: 0, bottom: 0, left: 0 }
  const viewport = {
    height: innerHeight,
    width: innerWidth,
    is_expanded: true,
    is_state_stable: true,
  }
  const answers: Record<string, [string, object]> = {
    web_app_request_viewport: ['viewport_changed', viewport],
    web_app_request_safe_area: ['safe_area_changed', insets],
    web_app_request_content_safe_area: ['content_safe_area_changed', { ...insets, top: 46 }],
    web_app_request_fullscreen: fullscreen,
  }
  const answer = (type: string) => {
    const due = answers[type]
    if (!due) return
    const { Telegram } = window as unknown as { Telegram: Telegram }
    setTimeout(() => Telegram.WebView.receiveEvent(...due))
  }
  const client: Window['telegram'] = {
    isSilent,
    requests: [],
    answerAll() {
      client.isSilent = false
      client.requests.forEach(answer)
    },
  }
  Object.assign(window, {
    telegram: client,
    TelegramWebviewProxy: {
      postEvent(type: string) {
        client.requests.push(type)
        if (!client.isSilent) answer(type)
      },
    },
  })
}

/** Opens pages as Telegram does, signed in as one of its users. Returns what it appends to the first address. */
export async function insideTelegram(
  context: BrowserContext,
  differences: Partial<Client> = {},
): Promise<string> {
  const client: Client = {
    version: '8.0',
    theme: { bg_color: '#0b1214' },
    fullscreen: ['fullscreen_changed', { is_fullscreen: true }],
    isSilent: false,
    hasStorage: true,
    ...differences,
  }
  await context.addInitScript(installBridge, client)
  const user = JSON.stringify({ id: 777, first_name: 'Тася' })
  const initData = new URLSearchParams({ user, auth_date: '1', hash: 'abc' })
  // Older clients don't send this signature.
  if (Number.parseFloat(client.version) >= 8) initData.set('signature', 'abc')
  const launch = new URLSearchParams({
    tgWebAppData: `${initData}`,
    tgWebAppVersion: client.version,
    tgWebAppPlatform: 'android',
  })
  if (client.theme) launch.set('tgWebAppThemeParams', JSON.stringify(client.theme))
  return `#${launch}`
}

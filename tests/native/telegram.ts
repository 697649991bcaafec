/*
 * Makes a browser context look like Telegram's web view to the pages opened in it. A script added
 * to each page records the requests that the page posts and answers the known ones with events,
 * while the returned address fragment carries the launch data.
 */
import type { BrowserContext } from 'playwright-core'

type FullscreenReply = ['fullscreen_changed' | 'fullscreen_failed', object]

/** What Telegram's own web view adds to a page: it takes requests and answers with events. */
function answerRequests(fullscreen: FullscreenReply): void {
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
  const requests: string[] = []
  Object.assign(window, {
    telegramRequests: requests,
    TelegramWebviewProxy: {
      postEvent(type: string) {
        // Recorded before the lookup, so requests without an answer appear in the list too.
        requests.push(type)
        const answer = answers[type]
        if (!answer) return
        const { Telegram } = window as unknown as { Telegram: Telegram }
        // The answer comes in a later task, after postEvent has returned, as a reply to a message
        // would.
        setTimeout(() => Telegram.WebView.receiveEvent(...answer))
      },
    },
  })
}

/** Opens pages as Telegram does, for one of its users. Returns what it adds to the first address. */
export async function insideTelegram(
  context: BrowserContext,
  fullscreen: FullscreenReply = ['fullscreen_changed', { is_fullscreen: true }],
): Promise<string> {
  // The function is sent to the browser as source text: it can use its argument and browser
  // globals, but nothing from this module.
  await context.addInitScript(answerRequests, fullscreen)
  const user = JSON.stringify({ id: 777, first_name: 'Тася' })
  const initData = new URLSearchParams({ user, auth_date: '1', hash: 'abc', signature: 'abc' })
  // The launch data is itself a query string, so it is encoded a second time as one value of the
  // outer one.
  return `#${new URLSearchParams({
    tgWebAppData: `${initData}`,
    tgWebAppVersion: '8.0',
    tgWebAppPlatform: 'android',
    tgWebAppThemeParams: JSON.stringify({ bg_color: '#0b1214' }),
  })}`
}

/*
 * Checks that the application takes over the server's HTML instead of replacing it, and that it
 * copes with foreign data and with an address that changes meanwhile. Scripts added ahead of
 * navigation run before the application: one lists removed server elements in `window.removed`,
 * another changes the address at the moment a certain listener is attached. Routes and held
 * requests are likewise in place before the load that they affect.
 */
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { chunkUrl } from './support/built-chunks'
import { journey } from './support/journey'

declare global {
  interface Window {
    /** Server-rendered elements that were removed. */
    removed: string[]
  }
}

const addresses = [
  '/about',
  '/trending',
  '/new?page=2',
  '/new-episodes',
  '/themes',
  '/years',
  '/anime/101',
  '/anime/101/similar',
  '/streamers',
  '/streamers/57ea3e75-0000-4000-8000-000000000001',
  '/streamers/57ea3e75-0000-4000-8000-000000000001/anime/102',
]

journey.for([
  ['default', 390],
  ['theme-alternative', 1440],
] as const)(
  'hydration keeps the server-rendered page: %s theme, %i px',
  { timeout: 90_000 },
  async ([theme, width], { context, page, open }) => {
    await context.addInitScript(() => {
      window.removed = []
      const note = (served: Set<Node>, records: MutationRecord[]) => {
        // A removed subtree is reported by its topmost node only, whose `outerHTML` then shows
        // everything inside. Elements that the application added itself aren't in `served` and may
        // go. Moving a served element counts as a removal.
        for (const node of records.flatMap(({ removedNodes }) => [...removedNodes])) {
          // Loading indicators may disappear once the content is there.
          if (!(node instanceof Element) || !served.has(node) || node.role === 'status') continue
          window.removed.push(node.outerHTML)
        }
      }
      // The document has been parsed, and the application hasn't started.
      const watch = () => {
        const root = document.querySelector('#root')
        // Added scripts run in frames too, where there may be no root to observe.
        if (!root) return
        const served = new Set<Node>(root.querySelectorAll('*'))
        new MutationObserver((records) => note(served, records)).observe(root, {
          childList: true,
          subtree: true,
        })
      }
      // The first change is to `interactive`, after parsing and before deferred scripts. Without
      // `once`, the change to `complete` would take a second snapshot and add a second observer.
      document.addEventListener('readystatechange', watch, { once: true })
    })
    // The function is sent to the browser as text and can't see `theme`, so the value is passed as
    // an argument.
    await context.addInitScript((name) => localStorage.setItem('vantik-theme', name), theme)
    await page.setViewportSize({ width, height: 900 })
    for (const address of addresses) {
      await open(address)
      await page.getByRole('heading', { level: 1 }).waitFor()
      expect(await page.evaluate(() => window.removed), address).toEqual([])
      // Styles of menus and dialogs are added to the head: a style sheet in the body would reload the fonts.
      expect(await page.locator('body link[rel=stylesheet]').count(), address).toBe(0)
    }
    // With a query string the browser renders the page from scratch, with the same result.
    await open('/about?from=friend')
    expect(await page.getByRole('heading', { level: 1 }).count()).toBe(1)
  },
)

journey('a page with another page’s data doesn’t hydrate', async ({ page, expectedErrors }) => {
  expectedErrors.push(/^Application bootstrap failed TypeError/)
  await page.route('/about', async (route) => {
    const response = await route.fetch()
    const document = await response.text()
    // Keeps the real status and headers and changes only the path in the embedded data, so that
    // markup and data disagree.
    await route.fulfill({
      response,
      body: document.replace('"pathname":"/about"', '"pathname":"/"'),
    })
  })
  await page.goto('/about')
  await page.getByRole('alert').getByText('Не удалось запустить Vantik').waitFor()
  // Has to come before the retry, which would otherwise get the altered page again.
  await page.unroute('/about')
  await page.getByRole('button', { name: 'Попробовать снова' }).click()
  await page.getByRole('banner').waitFor()
})

// The address has changed, and the event was fired before the application listened.
journey.for([
  ['React draws', '#root', 'click'],
  ['the router listens', 'window', 'popstate'],
] as const)(
  'going back works during hydration, before %s',
  async ([, position, event], { page, open }) => {
    await page.addInitScript(
      ([position, event]) => {
        const { addEventListener } = EventTarget.prototype
        EventTarget.prototype.addEventListener = function (
          ...listener: Parameters<typeof addEventListener>
        ) {
          // The element is looked up at each call. `this` is undefined when strict code calls a
          // bare `addEventListener`, which then means the window.
          const target = position === 'window' ? window : document.querySelector(position)
          if (listener[0] === event && (this ?? window) === target) {
            // The native method is put back at the first match, so the address changes only once.
            EventTarget.prototype.addEventListener = addEventListener
            // The microtask waits until the current code has run to its end. `replaceState` fires
            // no `popstate`, so the application has to notice the new address by itself.
            queueMicrotask(() => history.replaceState(null, '', '/copyright'))
          }
          addEventListener.apply(this ?? window, listener)
        }
      },
      [position, event] as const,
    )
    await open('/about')
    await page.getByRole('heading', { level: 1, name: 'Правообладателям' }).waitFor()
  },
)

journey('going back works before hydration', async ({ page, open }) => {
  await open('/about')
  await page.getByRole('contentinfo').getByRole('link', { name: 'Правообладателям' }).click()
  await page.getByRole('heading', { level: 1, name: 'Правообладателям' }).waitFor()
  const start = await holdRequests(page, chunkUrl('index.html'))
  // With its script held, the page may not finish loading, so only the arrival of the response is
  // awaited.
  await page.reload({ waitUntil: 'commit' })
  await page.getByRole('heading', { level: 1, name: 'Правообладателям' }).waitFor()
  // Called inside the page, because `page.goBack()` would wait for a load that the held script can
  // delay.
  await page.evaluate(() => history.back())
  await page.waitForURL('/about', { waitUntil: 'commit' })
  start()
  await page.getByRole('heading', { level: 1, name: 'О проекте Vantik' }).waitFor()
})

/*
 * Walks through signing in, watching, searching and sending a message in a browser stripped of
 * newer features. The removal runs in each document before the page's own scripts, so code that
 * relies on a missing feature without a fallback breaks here as it would on the old device. The
 * search is typed while the entry script is held back, which also covers input made before
 * hydration.
 */
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { chunkUrl } from './support/built-chunks'
import { journey } from './support/journey'

/** Removes features that Safari 16.4 lacks, the oldest supported browser. */
function removeNewFeatures(): void {
  type Names = Record<string, unknown>
  // An owner that doesn't exist is skipped, so the list may name classes that the browser running
  // the test lacks.
  const remove = (owner: object | undefined, ...names: string[]) => {
    for (const name of names) delete (owner as Names | undefined)?.[name]
  }
  const browser = window as unknown as Record<string, { prototype: object } | undefined>
  remove(URL, 'canParse', 'parse')
  remove(URLSearchParams.prototype, 'size')
  remove(Promise, 'withResolvers', 'try')
  remove(Object, 'groupBy')
  remove(Map, 'groupBy')
  remove(AbortSignal, 'any')
  remove(Set.prototype, 'union', 'intersection', 'difference', 'symmetricDifference')
  remove(Set.prototype, 'isSubsetOf', 'isSupersetOf', 'isDisjointFrom')
  // Read before the global Iterator is deleted further down. In the opposite order the prototype
  // would be out of reach here and its methods would stay.
  const iterator = browser['Iterator']?.prototype
  remove(iterator, 'map', 'filter', 'take', 'drop', 'flatMap', 'reduce', 'toArray')
  remove(iterator, 'forEach', 'some', 'every', 'find')
  remove(browser['Uint8Array'], 'fromBase64', 'fromHex')
  remove(Uint8Array.prototype, 'toBase64', 'toHex', 'setFromBase64', 'setFromHex')
  remove(Element.prototype, 'checkVisibility')
  remove(HTMLElement.prototype, 'popover', 'showPopover', 'hidePopover', 'togglePopover')
  remove(Document.prototype, 'startViewTransition', 'caretPositionFromPoint')
  remove(window, 'Iterator', 'scheduler', 'requestIdleCallback', 'cancelIdleCallback')
  remove(window, 'onscrollend', 'navigation', 'CloseWatcher', 'trustedTypes')
}

journey('an old iPhone can sign in, search, watch and write', async ({ context, page, open }) => {
  // Has to precede the first navigation, as init scripts apply only to documents loaded
  // afterwards.
  await context.addInitScript(removeNewFeatures)
  await open('/anime/101')
  await page.getByRole('banner').getByRole('link', { name: 'Войти' }).click()
  // The address of the page is carried through the login, so the user comes back to the title.
  await page.waitForURL('/login?redirect=%2Fanime%2F101')
  await page.getByRole('button', { name: 'Войти через Google' }).click()
  await page.getByRole('link', { name: 'Мика' }).click()
  await page.waitForURL('/anime/101')
  await page.getByRole('button', { name: 'Меню профиля: Мика' }).waitFor()

  await page.getByRole('button', { name: 'Начать просмотр' }).click()
  const isPlaying = () => page.locator('video').evaluate((video: HTMLVideoElement) => !video.paused)
  await expect.poll(isPlaying).toBe(true)

  // A search typed before hydration runs all the same.
  const start = await holdRequests(page, chunkUrl('index.html'))
  // Returns as soon as the response starts to arrive; waiting for the load event could hang on the
  // script held back until start().
  await page.goto('/about?from=friend', { waitUntil: 'commit' })
  await page.getByRole('combobox', { name: 'Поиск аниме и пользователей' }).fill('лисий')
  start()
  await page.getByRole('option', { name: 'Лисий час' }).first().click()
  await page.getByRole('heading', { level: 1, name: 'Лисий час' }).waitFor()

  await open('/messages/sova')
  await page.getByRole('textbox', { name: 'Сообщение' }).fill('Смотришь сегодня?')
  await page.getByRole('button', { name: 'Отправить сообщение' }).click()
  await page.locator('.bubble').getByText('Смотришь сегодня?').waitFor()
})

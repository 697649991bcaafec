/*
 * Tests the frame around the site's pages: the header with its menus, the footer, and the way
 * focus and announcements follow a navigation. Much of it concerns layers, where one press may
 * close something, switch it or reach the page below, and focus must end up in a sensible place.
 * Checks that something is absent come after a wait for the change before them, because count and
 * isVisible answer at once. The journeys use real input through the browser, with touch and the
 * back button supplied by helpers.
 */
import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { pressBackButton } from './support/actions/back-button'
import { touchInput } from './support/actions/touch'
import { journey } from './support/journey'

const sections = (page: Page) => page.getByRole('navigation', { name: 'Разделы Vantik' })
/**
 * Matches the end of the name only, so both Открыть разделы and Закрыть разделы would fit and the
 * locator survives the switch between them.
 */
const toggle = (page: Page) => page.getByRole('button', { name: /ть разделы/ })

journey(
  'the phone panel closes with Escape, with the back button and on navigation',
  async ({ page, open, signIn }) => {
    await page.setViewportSize({ width: 390, height: 844 })
    await signIn('mika')
    await open('/about')
    await toggle(page).click()
    await sections(page)
      .getByRole('link', { name: /Баланс: .+ монет.?\. Открыть магазин/ })
      .waitFor()

    // Layers above the panel close first.
    await page.getByRole('button', { name: /Меню профиля/ }).click()
    await page.getByRole('menuitem', { name: 'Профиль' }).waitFor()
    await page.keyboard.press('Escape')
    await page.getByRole('menu').waitFor({ state: 'detached' })
    // The first Escape belongs to the profile menu and must leave the panel below it open.
    expect(await sections(page).isVisible()).toBe(true)
    // The focus is put inside the panel on purpose: closing would otherwise hide the focused link,
    // and the keyboard user has to land on the button that opened the panel.
    await sections(page).getByRole('link', { name: 'Игры' }).focus()
    await page.keyboard.press('Escape')
    await sections(page).waitFor({ state: 'hidden' })
    expect(await toggle(page).evaluate((button) => button === document.activeElement)).toBe(true)

    await toggle(page).click()
    // The first press is used up by the open panel. The second must not be, or closing would have
    // left something behind that swallows a back press.
    expect(await pressBackButton(page)).toBe(true)
    await sections(page).waitFor({ state: 'hidden' })
    expect(await pressBackButton(page)).toBe(false)

    await toggle(page).click()
    await sections(page).getByRole('link', { name: 'Стримеры' }).click()
    await page.waitForURL('/streamers')
    await sections(page).waitFor({ state: 'hidden' })
    await page.goBack()
    // Going back returns to the page where the panel was open, but must not open it again.
    expect(await sections(page).isVisible()).toBe(false)

    // A phone in landscape shows the whole bar, down to its last button.
    await page.setViewportSize({ width: 640, height: 360 })
    await toggle(page).click()
    // The panel is open when the window grows past the border between 1023 and 1024 px. It must
    // close there and stay closed when the window shrinks again, instead of reappearing unasked.
    await page.setViewportSize({ width: 1024, height: 844 })
    // A hidden element never becomes visible, so wait for it to be attached.
    await page.locator('#mobile-navigation[hidden]').waitFor({ state: 'attached' })
    await page.setViewportSize({ width: 1023, height: 844 })
    await toggle(page).waitFor()
    expect(await sections(page).isVisible()).toBe(false)
  },
)

journey('a click outside an open panel only closes it', async ({ page, open, signIn }) => {
  await signIn('mika')
  await open('/top')
  const card = page.locator('main article').first()
  const box = await card.getByRole('heading').boundingBox()
  if (!box) throw new Error('The first card is missing')
  // A point inside the first card's heading, where a press without an open panel follows the
  // card's link.
  const beside = [box.x + 20, box.y + 10] as const
  const touch = await touchInput(page)
  const status = page.locator('main article').nth(3).getByRole('button').first()
  const openers = [/Меню профиля/, 'Уведомления', 'Открыть сообщения'].map((name) =>
    page.getByRole('button', { name }),
  )
  const panel = page.locator('.menu-panel, .quick')
  // Four openers with two kinds of press make eight rounds. Touch is tried as well as the mouse,
  // because a tap reaches the page as a different series of events.
  for (const opener of [...openers, status]) {
    for (const press of [() => touch.tapAt(beside), () => page.mouse.click(...beside)]) {
      await opener.click()
      await panel.waitFor()
      await press()
      await panel.waitFor({ state: 'detached' })
      expect(new URL(page.url()).pathname).toBe('/top')
    }
  }

  // The control for the rounds above: with nothing open, the same point does lead to the title, so
  // those presses were held back and didn't just miss the link.
  await touch.tapAt(beside)
  await page.waitForURL(/\/anime\//)
})

journey(
  'one click switches between menus, but not from a menu to a dialog',
  async ({ page, open, signIn }) => {
    await signIn('mika')
    await open('/top')
    const touch = await touchInput(page)
    const button = (name: string | RegExp) => page.getByRole('button', { name })
    const panel = page.locator('.menu-panel, .quick')
    const menus = [
      { opener: button('Разделы'), content: page.getByRole('menuitem', { name: /Стримеры/ }) },
      { opener: button(/Меню профиля/), content: page.getByRole('menuitem', { name: 'Выйти' }) },
      { opener: button('Уведомления'), content: page.getByRole('dialog', { name: 'Уведомления' }) },
      {
        opener: page.locator('main article').first().getByRole('button').first(),
        content: page.getByRole('menuitem', { name: 'В планах' }),
      },
    ]
    for (const press of [touch.tap, (target: Locator) => target.click()]) {
      // No menu is closed between the steps, so each opener after the first is pressed while the
      // previous menu is still open.
      for (const { opener, content } of menus) {
        await press(opener)
        await content.waitFor()
        // Polled because the old panel may still be leaving when the new one appears.
        await expect.poll(() => panel.count()).toBe(1)
      }
      // The card's menu is open at this point. The press may only close it; the next round then
      // starts with no panel open.
      await press(button('Открыть сообщения'))
      await expect.poll(() => panel.count()).toBe(0)
      expect(await button('Открыть сообщения').count(), 'the messages stay closed').toBe(1)
    }
  },
)

journey('the section menu works with the keyboard', async ({ page, open }) => {
  await open('/years/2024')
  const button = page.getByRole('button', { name: 'Разделы' })
  await button.focus()
  await page.keyboard.press('Enter')
  const menu = page.getByRole('menu', { name: 'Разделы Vantik' })
  // Opening with the keyboard must put the focus on a link inside the menu, or the End key below
  // would have nothing to move.
  await menu.locator('a:focus').waitFor()
  // The page of a single year counts as part of its section, so the section's link is marked as
  // current.
  expect(await menu.locator('[aria-current=page]').innerText()).toContain('Аниме по годам')
  await page.keyboard.press('End')
  await menu.locator('a[href="/watch"]:focus').waitFor()
  await page.keyboard.press('Enter')
  await menu.waitFor({ state: 'detached' })
  // After the navigation the focus is on the new page's heading, not on the menu that has gone.
  await page.locator('h1:focus', { hasText: 'вместе с друзьями' }).waitFor()
})

journey(
  'a link moves the focus to the new page’s heading, or announces its title',
  async ({ page, open, signIn }) => {
    const heading = (name: string) => page.locator('h1:focus', { hasText: name })
    // Live regions are often hidden from view, so the callers wait for the text to be attached
    // rather than visible.
    const said = (title: string) =>
      page.locator('[aria-live=polite]').getByText(title, { exact: true })
    await signIn('mika')
    await open('/about')
    await page.getByRole('contentinfo').getByRole('link', { name: 'Правообладателям' }).click()
    await heading('Правообладателям').waitFor()
    await page.goBack()
    await page.getByRole('heading', { name: 'О проекте Vantik' }).waitFor()
    // Going back isn't following a link, so the heading must not take the focus. The wait above
    // makes sure that the old page has returned before counting.
    expect(await page.locator('h1:focus').count()).toBe(0)

    const search = page.getByRole('combobox', { name: 'Поиск аниме и пользователей' })
    await search.fill('Лисий час')
    await page.getByRole('option').first().waitFor()
    await page.keyboard.press('ArrowDown')
    await page.keyboard.press('Enter')
    await said('Лисий час').waitFor({ state: 'attached' })
    // Choosing a suggestion leaves the focus in the search field, so the announcement is the only
    // sign of the new page for a screen reader user.
    expect(await search.evaluate((field) => field === document.activeElement)).toBe(true)

    await open('/user/sova')
    await page.getByRole('link', { name: 'Написать сообщение' }).press('Enter')
    // The chat claims the focus for its text field, which is the other case where the title has to
    // be announced.
    await page.locator('textarea:focus').waitFor()
    await said('Чат с @sova | Vantik').waitFor({ state: 'attached' })
  },
)

journey(
  'keyboard focus stays clear of the header when moving backwards',
  async ({ page, open }) => {
    await page.setViewportSize({ width: 390, height: 844 })
    await open('/top')
    const header = await page.getByRole('banner').boundingBox()
    // Start just after the main content, so that Shift+Tab walks up through it and the browser has
    // to scroll each target in from above, where the header could cover it.
    await page.getByRole('contentinfo').getByRole('link').first().focus()
    for (let step = 0; step < 24; step += 1) {
      await page.keyboard.press('Shift+Tab')
      const box = await page.locator('main :focus').boundingBox()
      // A focused element must start at or below the header's lower edge. If it has no box, the
      // undefined value fails the check too.
      expect(box?.y, `step ${step}`).toBeGreaterThanOrEqual(header?.height ?? 0)
    }
  },
)

journey('keyboard focus scrolls elements into view', async ({ page, open }) => {
  await page.setViewportSize({ width: 390, height: 844 })
  await open('/shop')
  const tabs = page.getByRole('group', { name: 'Категории предметов' }).getByRole('button')
  await tabs.first().focus()
  // The first tab already has the focus, so five tabs would take four presses to reach the last.
  for (let left = await tabs.count(); left > 1; left -= 1) await page.keyboard.press('Tab')
  const isWhole = () =>
    tabs.last().evaluate((tab) => tab.getBoundingClientRect().right <= innerWidth)
  // Polled because the row may still be scrolling when the last key press returns.
  await expect.poll(isWhole).toBe(true)
})

journey(
  'the support address is copied, or can be copied manually',
  async ({ page, context, open, expectedErrors }) => {
    expectedErrors.push(/Support email copy failed/)
    // Some browsers refuse at once, others ask the user first.
    await page.addInitScript(() => {
      const { writeText } = Clipboard.prototype
      let isRefused = true
      Clipboard.prototype.writeText = function (text) {
        if (!isRefused) return writeText.call(this, text)
        isRefused = false
        return Promise.reject(new DOMException('Write permission denied.', 'NotAllowedError'))
      }
    })
    await open('/terms')
    await page.getByRole('contentinfo').getByRole('button', { name: 'Поддержка' }).click()
    const dialog = page.getByRole('dialog', { name: 'Поддержка Vantik' })
    const copy = dialog.getByRole('button', { name: 'Скопировать адрес' })
    await copy.click()
    await dialog.getByRole('status').getByText('Не удалось скопировать').waitFor()
    // Granted only after the staged refusal. Reading is needed as well, for the test's own look at
    // the clipboard.
    await context.grantPermissions(['clipboard-read', 'clipboard-write'])
    await copy.click()
    await dialog.getByRole('status').getByText('Адрес скопирован').waitFor()
    expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('support@vantik.example')
  },
)

journey(
  'the site’s channels are suggested once a day, and never to a busy user',
  async ({ page, open }) => {
    const offer = page.getByRole('dialog', { name: 'Оставайся на связи' })
    const day = 86_400_000
    // Months count from zero, so this is 10 October 2026.
    const start = Date.UTC(2026, 9, 10)
    /** Nobody is invited before the page knows whether they are signed in. */
    const openAsGuest = async (path: string) => {
      await open(path)
      await page.getByRole('banner').getByRole('link', { name: 'Войти' }).waitFor()
    }
    // The clock must be replaced before the page opens, so that the timers it starts can be moved
    // forward by the test.
    await page.clock.install({ time: start })
    await openAsGuest('/anime/101')
    // Without this entry the page takes the offer as not shown yet.
    await page.evaluate(() => localStorage.removeItem('vantik_social_promo_shown_at'))
    // A video that loads nothing for 25 s would count as failed.
    const video = page.locator('video')
    await expect
      .poll(() => video.evaluate((it: HTMLVideoElement) => it.readyState))
      .toBeGreaterThan(0)
    // Waiting on a title's page with its player brings no offer. It appears only after the guest
    // has moved on to another page.
    await page.clock.runFor(25_000)
    expect(await offer.count()).toBe(0)
    await page.getByRole('contentinfo').getByRole('link', { name: 'О проекте' }).click()
    await offer.getByRole('link', { name: /Vantik Сезон/ }).waitFor()
    await page.keyboard.press('Escape')
    // Moves the page's clock on, in case the dialog leaves with a delay.
    await page.clock.runFor(1000)
    await offer.waitFor({ state: 'detached' })

    const shownAt = Number(
      await page.evaluate(() => localStorage.getItem('vantik_social_promo_shown_at')),
    )
    // One minute before the day is over. The 25 s that follow end 35 s short of it, so the offer
    // has to stay away.
    await page.clock.setSystemTime(shownAt + day - 60_000)
    await openAsGuest('/about')
    await page.clock.runFor(25_000)
    expect(await offer.count()).toBe(0)
    // Exactly one day after the offer was shown it may appear again, so the limit itself counts as
    // passed.
    await page.clock.setSystemTime(shownAt + day)
    await openAsGuest('/about')
    await page.clock.runFor(25_000)
    await offer.waitFor()
  },
)

journey('a legal page opens at its section without JavaScript', async ({ context, site }) => {
  // Whether scripts run is fixed when a context is created, so this reader needs a context of its
  // own, which newPage on the browser makes.
  const reader = await context
    .browser()
    ?.newPage({ baseURL: site.origin, javaScriptEnabled: false })
  if (!reader) throw new Error('The browser has gone')
  await reader.goto('/terms#materials')
  const section = reader.getByRole('heading', { name: 'Материалы и права на них' })
  await section.waitFor()
  const header = await reader.getByRole('banner').boundingBox()
  const position = await section.boundingBox()
  // The heading must be below the header and still near the top: the first limit catches a heading
  // hidden behind the header, the second a page that didn't scroll to its section.
  expect(position?.y).toBeGreaterThan(header?.height ?? 0)
  expect(position?.y).toBeLessThan(200)
  await reader.getByRole('link', { name: 'Правообладателям' }).click()
  await reader.getByRole('heading', { name: 'Как сообщить о нарушении' }).waitFor()
  // This page lives outside the test's context, so the test closes it itself.
  await reader.close()
})

/*
 * Goes through the site with the keyboard and checks where the focus is after each action. `press`
 * on a locator focuses that element first, whereas `page.keyboard` reaches whatever has the focus
 * already, so many steps depend on where the one before left it. `focused` reads the name once;
 * `expect.poll` and locators with `:focus` wait for the focus to arrive.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { dismiss } from './support/actions/dismiss'
import { journey } from './support/journey'

/** The accessible name of the focused element. */
const focused = (page: Page) =>
  page.evaluate(() => {
    const element = document.activeElement
    // When the focus is lost, the active element is the body and the result is the text of the
    // whole page, which equals no control's name.
    return element?.getAttribute('aria-label') ?? element?.textContent ?? ''
  })

journey(
  'the focus is kept while actions run and when rows disappear',
  async ({ page, open, signIn }) => {
    await open('/')
    const scrollRight = page.getByRole('button', { name: 'Прокрутить вправо' }).first()
    // A row can't be scrolled before it has been measured.
    await expect.poll(() => scrollRight.isEnabled()).toBe(true)
    await scrollRight.focus()
    await expect
      .poll(async () => {
        // Presses once per poll, so the number of steps to the end of the row needn't be known.
        // The button was focused only once, before the loop: the presses work only while it keeps
        // the focus.
        await page.keyboard.press('Enter')
        return scrollRight.isDisabled()
      })
      .toBe(true)
    // The button is disabled by now and must still hold the focus.
    expect(await focused(page)).toBe('Прокрутить вправо')

    await signIn('mika')
    await open('/anime/101')
    await page.getByRole('button', { name: 'Добавить в список' }).press('Enter')
    const list = page.getByRole('dialog').getByRole('button', { name: 'Дождь в кадре' })
    // The title may or may not be in the list at first; the test only asks for a change.
    const wasIn = await list.getAttribute('aria-pressed')
    await list.press('Enter')
    await expect.poll(() => list.getAttribute('aria-pressed')).not.toBe(wasIn)
    expect(await focused(page)).toBe('Дождь в кадре')

    const messages = page.getByRole('button', { name: 'Открыть сообщения' })
    await dismiss(page.getByRole('dialog'))
    await messages.press('Enter')
    await page.getByRole('button', { name: 'Открыть общий чат' }).press('Enter')
    await page.locator('textarea:focus').waitFor()
    await dismiss(page.getByRole('dialog'))
    // The chat was opened from within the messages, yet the focus goes back to the button that
    // opened those.
    expect(await focused(page), 'closing returns the focus').toBe('Открыть сообщения')

    await open('/my-list/main?tab=watching')
    const cards = page.getByRole('main').getByRole('article')
    await expect.poll(() => cards.count()).toBe(11)
    // The second card's title is noted, because this card moves to the first place when the row
    // above it leaves the tab.
    const next = await cards.nth(1).getByRole('link').first().innerText()
    await cards.first().getByRole('button', { name: 'Смотрю' }).press('Enter')
    await page.getByRole('menuitem', { name: 'Просмотрено' }).press('Enter')
    await expect.poll(() => cards.count()).toBe(10)
    // The focused button vanished with its card, so the focus has to move into the card that took
    // its place.
    await expect
      .poll(() => cards.first().evaluate((card) => card.contains(document.activeElement)))
      .toBe(true)
    expect(await cards.first().getByRole('link').first().innerText()).toBe(next)

    await open('/recommendations')
    const search = page.getByRole('combobox', { name: 'Найти аниме для рекомендаций' })
    for (const title of ['Прилив', 'Лис']) {
      await search.fill(title)
      await page.getByRole('listbox').getByRole('option').first().waitFor()
      await page.keyboard.press('ArrowDown')
      await page.keyboard.press('Enter')
    }
    const chosen = page.getByRole('button', { name: /^Убрать / })
    await expect.poll(() => chosen.count()).toBe(2)
    const second = await chosen.last().getAttribute('aria-label')
    await chosen.first().press('Enter')
    await expect.poll(() => focused(page)).toBe(second)
    // Goes to the focused button without naming it, which removes the last title only if the focus
    // really moved there. With no such button left, the search field takes over.
    await page.keyboard.press('Enter')
    await expect.poll(() => focused(page)).toBe('Найти аниме для рекомендаций')
  },
)

journey(
  'an episode can be started and its dub changed with the keyboard',
  async ({ page, open }) => {
    await open('/anime/102')
    const player = page.locator('dialog.player:focus')
    await page.locator('button[aria-label="Начать просмотр"]:enabled').press('Enter')
    await player.waitFor()
    await page.getByRole('button', { name: 'Озвучка: Голос прибоя' }).press('Enter')
    const row = page.locator('[role=option]:focus')
    await row.waitFor()
    await page.keyboard.press('ArrowDown')
    await row.filter({ hasText: 'Оригинал' }).waitFor()
    // Tab leads from the options to the search field, and the next Tab back to an option that
    // matches the text.
    await page.keyboard.press('Tab')
    await page.keyboard.type('голос')
    await page.keyboard.press('Tab')
    await row.filter({ hasText: 'Голос прибоя' }).waitFor()
    await page.keyboard.press('Tab')
    // Selects the earlier search so that typing replaces it; otherwise the field would hold both
    // words and the original wouldn't match.
    await page.keyboard.press('Control+A')
    await page.keyboard.type('ориг')
    await page.keyboard.press('ArrowDown')
    await row.filter({ hasText: 'Оригинал' }).waitFor()
    await page.keyboard.press('Enter')
    await page.getByRole('button', { name: 'Озвучка: Оригинал' }).waitFor()
    // The menu hides with the other controls and leaves the focus in the player.
    await player.waitFor()

    // On a narrow page it is below the video and stays visible.
    await page.setViewportSize({ width: 390, height: 844 })
    const episodes = page.getByRole('button', { name: /^Серия/ })
    await episodes.press('Enter')
    await row.waitFor()
    await page.keyboard.press('End')
    await page.keyboard.press('Enter')
    // Waits for the old row to go, or the wait after reopening could find it instead of the new
    // one.
    await row.waitFor({ state: 'detached' })
    await episodes.press('Enter')
    await row.waitFor()
    // The last episode was chosen with End, so a list that simply focused its first option would
    // fail here.
    expect(await row.getAttribute('aria-selected'), 'the current option has the focus').toBe('true')
  },
)

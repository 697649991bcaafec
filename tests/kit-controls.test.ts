/*
 * Tries out the shared controls on the gallery page: menus, dialogs, toasts, the emoji picker and
 * the chat. The main concerns are where the focus goes, what may close a panel, and what happens
 * when a click comes too early or twice. Steps build on each other: focus, scroll position and
 * mouse position carry over, so moving a step can change what the next one tests. `focused` and
 * `widthOf` read once and are polled where the change may come later.
 */
import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { kitJourney } from './component-gallery/journey'
import { pressBackButton } from './support/actions/back-button'
import { dismiss } from './support/actions/dismiss'
import { holdRequests } from './support/actions/hold-requests'
import { chunkUrl } from './support/built-chunks'

const focused = (page: Page) =>
  page.evaluate(() => document.activeElement?.textContent || document.activeElement?.tagName)

/** The layout width: a box that is still scaling in is drawn smaller. */
const widthOf = (element: Locator) => element.evaluate((node) => (node as HTMLElement).offsetWidth)

kitJourney(
  'a menu responds to keyboard, pointer, scrolling and the back button',
  async ({ page, openGallery }) => {
    await openGallery()
    const trigger = page.getByRole('button', { name: 'Смотрю' }).last()
    const menu = page.getByRole('menu')
    // Waits until the menu has left the document, so that a closing animation is over before the
    // next step.
    const gone = () => menu.waitFor({ state: 'detached' })

    await trigger.press('Enter')
    await menu.waitFor()
    await expect.poll(() => focused(page)).toBe('Просмотрено')
    await page.keyboard.press('ArrowDown')
    await expect.poll(() => focused(page)).toBe('Смотрю')
    expect(await pressBackButton(page)).toBe(true)
    await gone()
    // An item and the button share this name. As the menu is gone by now, only the button can be
    // meant.
    await expect.poll(() => focused(page)).toBe('Смотрю')
    expect(await trigger.getAttribute('aria-expanded')).toBe('false')
    // With the menu closed, nothing is left to take the press, so the answer changes from true to
    // false.
    expect(await pressBackButton(page)).toBe(false)

    await trigger.click()
    await menu.waitFor()
    // The second click has to close the menu, not close it and open it again at once.
    await trigger.click()
    await gone()

    // A panel that closes without an animation returns the focus too.
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await trigger.click()
    await dismiss(menu)
    await expect.poll(() => focused(page)).toBe('Смотрю')
    await page.emulateMedia({ reducedMotion: null })

    await trigger.click()
    await menu.waitFor()
    // A scroll of the page itself closes the menu, in contrast to the cases that follow.
    await page.evaluate(() => window.scrollBy(0, -40))
    await gone()

    // The browser reports the scroll only after this click: the menu stays open.
    await trigger.evaluate((button) => {
      // Both calls run in one task, while the scroll event comes with a later frame, when the menu
      // is already open.
      window.scrollBy(0, -20)
      ;(button as HTMLElement).click()
    })
    // It also stays open when the page shifts for new content above, or when a list scrolls by itself.
    await page.evaluate(async () => {
      // Scroll events of an element don't bubble, so the window hears them only while capturing.
      const scrolled = () =>
        new Promise((resolve) => addEventListener('scroll', resolve, { capture: true, once: true }))
      const late = document.createElement('div')
      // A box of 200 pixels with 400 pixels of content can scroll by 200, so setting `scrollTop`
      // to 100 really moves it and fires an event.
      late.style.cssText = 'height: 200px; overflow: auto'
      late.innerHTML = '<div style="height: 400px"></div>'
      document.body.prepend(late)
      await scrolled()
      late.scrollTop = 100
      await scrolled()
    })
    expect(await trigger.getAttribute('aria-expanded')).toBe('true')
    await page.getByRole('menuitem', { name: 'В планах' }).click()
    await gone()
    expect(await focused(page)).not.toBe('Смотрю')

    await page.getByRole('button', { name: 'Все жанры' }).click()
    // Puts the pointer over the menu, so that the wheel acts there and leaves it open. The same
    // wheel turn at the corner of the page closes it further down.
    await menu.hover()
    await page.mouse.wheel(0, 40)
    await page.getByRole('menuitemcheckbox', { name: 'С фильмами' }).click()
    expect(await menu.isVisible(), 'an item can keep the menu open').toBe(true)
    await page.mouse.move(5, 5)
    await page.mouse.wheel(0, 40)
    await gone()

    await page.getByRole('button', { name: /^Действия с «/ }).click()
    await page.getByRole('menuitem', { name: 'Начать сначала' }).click()
    await gone()
    // The counter still at 0 shows that choosing an item didn't also follow the link of the card
    // underneath.
    expect(await page.getByText('Страница открыта: 0').isVisible(), 'the link behind').toBe(true)
  },
)

kitJourney(
  'a click before the menu has loaded still opens it',
  async ({ page, openGallery, expectedErrors }) => {
    expectedErrors.push(/ERR_FAILED/)
    const menuScript = chunkUrl(
      'src/shared/ui/overlays/dropdown-menu-panel.tsx',
      'dist/development',
    )
    await page.route(menuScript, (route) => route.abort())
    await openGallery()
    const trigger = page.getByRole('button', { name: 'Смотрю' }).last()

    await trigger.click()
    await page.getByText('Связь ненадолго пропала').waitFor()
    expect(await page.getByRole('menu').count()).toBe(0)
    // After a failed load the button mustn't claim to have a menu open.
    expect(await trigger.getAttribute('aria-expanded')).toBe('false')

    await page.unroute(menuScript)
    // Holding the script guarantees that the click comes before the menu's code. The page hasn't
    // been reloaded, so the earlier failure mustn't prevent another attempt.
    const releaseMenu = await holdRequests(page, menuScript)
    await trigger.click()
    releaseMenu()
    await page.getByRole('menuitem', { name: 'В планах' }).waitFor()
  },
)

kitJourney(
  'a dialog traps the focus, waits for its operation and returns the focus',
  async ({ page, openGallery }) => {
    await openGallery()
    const dialog = page.getByRole('dialog')
    const gone = () => dialog.waitFor({ state: 'detached' })
    /** Styles that the whole page behind would inherit, and be restyled for. */
    const inherited = () =>
      page.locator('#root').evaluate((element) => {
        const style = getComputedStyle(element)
        return [style.pointerEvents, style.getPropertyValue('--removed-body-scroll-bar-size')]
      })
    // Taken before any dialog opens, as the measure for the comparison with the open state.
    const atRest = await inherited()

    await page.getByRole('button', { name: 'Новый список…' }).press('Enter')
    await dialog.waitFor()
    expect(await page.locator('body').getAttribute('data-scroll-locked')).toBe('1')
    expect(await inherited()).toEqual(atRest)
    const isPanelFocused = () => dialog.evaluate((panel) => panel === document.activeElement)
    // The panel itself gets the focus first, not one of its buttons, so an Enter pressed too soon
    // confirms nothing.
    await expect.poll(isPanelFocused).toBe(true)
    for (let presses = 0; presses < 4; presses += 1) await page.keyboard.press('Tab')
    expect(await focused(page), 'the focus wraps around').toBe('Закрыть')
    await page.keyboard.press('Escape')
    await gone()
    await expect.poll(() => focused(page)).toBe('Новый список…')

    await page.getByRole('button', { name: 'Удалить прогресс…' }).click()
    const confirm = dialog.getByRole('button').last()
    // Measured before the click, because the label changes to a waiting text and the button must
    // keep its width.
    const width = await widthOf(confirm)
    await confirm.click()
    expect(await confirm.innerText()).toBe('Подождите…')
    expect(await widthOf(confirm)).toBe(width)
    // While the operation runs, neither the back button nor a click outside may close the dialog.
    // It goes only after the key press below.
    expect(await pressBackButton(page), 'the back button doesn’t leave the page').toBe(true)
    await page.mouse.click(5, 5)
    expect(await dialog.isVisible()).toBe(true)
    await page.keyboard.press('f')
    await gone()

    await page.getByRole('button', { name: 'Ещё' }).press('Enter')
    // The first Enter opens the menu and leaves the focus on an item; this one activates it and
    // opens the dialog.
    await page.keyboard.press('Enter')
    expect(await dialog.getAttribute('aria-describedby')).toBe(null)
    await dismiss(dialog)
    // The menu item that opened the dialog no longer exists, so the focus returns to the menu's
    // button.
    await expect.poll(() => focused(page)).toBe('Ещё')

    await page.getByRole('button', { name: 'Убрать карточку…' }).click()
    await dialog.getByRole('button', { name: 'Убрать' }).click()
    await gone()
    // The dialog's opener disappears with the card, and the page still has to become scrollable
    // again. The wheel turns upwards, which needs a position above 0 here.
    const before = await page.evaluate(() => window.scrollY)
    await page.mouse.wheel(0, -200)
    await expect.poll(() => page.evaluate(() => window.scrollY)).toBeLessThan(before)
    await page.getByRole('button', { name: 'Удачно' }).press('Enter')
    await page.getByRole('button', { name: 'Закрыть уведомление' }).focus()
    await page.keyboard.press('Tab')
    expect(await focused(page), 'Tab moves on').not.toBe('Удачно')
    // Focusing this button first makes it the place to return to when the toast is closed from the
    // keyboard.
    await page.getByRole('button', { name: 'Удачно' }).focus()
    await page.getByRole('button', { name: 'Закрыть уведомление' }).press('Enter')
    await page.getByText('Сообщение удалено').waitFor({ state: 'detached' })
    expect(await focused(page), 'a closing toast returns the focus').toBe('Удачно')

    await page.getByRole('button', { name: 'Удачно' }).press('Enter')
    // A click on an empty spot takes the focus from the button. Closing the toast afterwards must
    // leave it on the body instead of pulling it back.
    await page.mouse.click(5, 450)
    await page.getByRole('button', { name: 'Закрыть уведомление' }).click()
    await page.getByText('Сообщение удалено').waitFor({ state: 'detached' })
    const isFocusFree = await page.evaluate(() => document.activeElement === document.body)
    expect(isFocusFree, 'the focus doesn’t return to an element that the user has left').toBe(true)
  },
)

kitJourney(
  'a double click opens a dialog or menu without closing or confirming it',
  async ({ page, openGallery }) => {
    await openGallery()
    const opener = page.getByRole('button', { name: 'Удалить прогресс…' })
    const answers = page.getByRole('dialog').getByRole('button')
    await opener.dblclick()
    await page.locator('[role=dialog]:focus').waitFor()
    // Remembers where the confirming button appears, so that the opener can be moved to the same
    // spot.
    const confirm = await answers.last().boundingBox()
    await answers.filter({ hasText: 'Отмена' }).click()
    await page.getByRole('dialog').waitFor({ state: 'detached' })
    // Now the response appears under the mouse pointer.
    await opener.evaluate((button, position) => {
      Object.assign(button.style, {
        position: 'fixed',
        left: `${position?.x}px`,
        top: `${position?.y}px`,
      })
    }, confirm)
    // The second click of the pair now falls where the confirming button appears. Its label would
    // be the waiting text if that click had counted.
    await opener.dblclick()
    expect(await answers.last().innerText()).toBe('Удалить прогресс')
    await page.locator('[role=dialog]:focus').waitFor()
    await dismiss(page.getByRole('dialog'))

    await page.getByRole('button', { name: 'Смотрю' }).last().dblclick()
    await page.locator('[role=menu]:focus').waitFor()
  },
)

kitJourney(
  'an emoji is inserted at the caret, and the field keeps the focus',
  async ({ page, openGallery }) => {
    await openGallery()
    const text = page.getByRole('textbox', { name: 'Пост' })
    await text.fill('аб')
    const height = async () => (await text.boundingBox())?.height ?? 0
    const low = await height()
    // `fill` leaves the caret at the end, so one step left puts it between the two letters.
    await page.keyboard.press('ArrowLeft')
    await page.getByRole('button', { name: 'Выбрать эмодзи' }).first().click()
    await page.getByRole('menuitem', { name: '🔥' }).click()
    await page.getByRole('menu').waitFor({ state: 'detached' })
    // Typed without touching the field: the character arrives only if the focus came back, and it
    // shows that the caret stands behind the emoji.
    await page.keyboard.type('!')
    expect(await text.inputValue()).toBe('а🔥!б')
    await page.getByRole('button', { name: 'Выбрать эмодзи' }).first().press('Enter')
    await page.getByRole('menuitem', { name: '😀' }).press('Enter')
    await page.getByRole('menu').waitFor({ state: 'detached' })
    await page.keyboard.type('?')
    // The second emoji goes in at the caret, behind the exclamation mark, and the question mark
    // follows it: а🔥! + 😀 + ? + б.
    expect(await text.inputValue()).toBe('а🔥!😀?б')
    // Six line breaks make seven lines, so the field grows. Emptying it has to bring back exactly
    // the first height.
    await text.fill('строка\n'.repeat(6))
    expect(await height()).toBeGreaterThan(low)
    await text.fill('')
    expect(await height()).toBe(low)
  },
)

kitJourney(
  'a chat completes mentions, rejects long messages and offers its actions to the keyboard',
  async ({ page, openGallery }) => {
    await openGallery()
    const field = page.getByPlaceholder('Сообщение…')
    await field.fill('А @bo скажет?')
    for (let left = 8; left > 0; left -= 1) await field.press('ArrowLeft')
    await page.getByRole('list', { name: 'Кого упомянуть' }).getByText('@BoNya').click()
    expect(await field.inputValue()).toBe('А @BoNya  скажет?')
    await page.keyboard.type('и')
    await page.keyboard.press('Enter')
    const bubble = page.getByRole('article').filter({ hasText: 'А @BoNya и скажет?' })
    await bubble.getByRole('link', { name: '@BoNya' }).waitFor()
    expect(await field.inputValue()).toBe('')

    // Each fox takes two UTF-16 units, 400 in all, and the message may still be sent: an emoji
    // counts as one character. One more makes 201, which is marked as invalid but not cut off.
    await field.fill('🦊'.repeat(200))
    const send = page.getByRole('button', { name: 'Отправить сообщение' })
    expect(await send.isEnabled()).toBe(true)
    await field.press('End')
    await field.press('!')
    expect(await field.getAttribute('aria-invalid')).toBe('true')
    expect(await send.isEnabled()).toBe(false)

    await bubble.focus()
    // This key opens the actions without a mouse, and it needs the message itself to have the
    // focus. Closing the menu has to return the focus there.
    await page.keyboard.press('ContextMenu')
    const menu = page.getByRole('menu', { name: 'Действия с сообщением' })
    await dismiss(menu)
    expect(await bubble.evaluate((node) => node === document.activeElement)).toBe(true)
  },
)

/*
 * Checks that a search result and a form error remain in view while someone types on a phone.
 * emulatePhone shrinks the page's device metrics in two steps: the tall size at once, the short
 * one when the returned function is called. The search page opens its keyboard after the field has
 * appeared, the profile page before it navigates.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { isOnScreen } from './support/actions/on-screen'
import { touchInput } from './support/actions/touch'
import { journey } from './support/journey'

/**
 * Gives the window the size of a phone. Returns a function that opens the on-screen keyboard, which takes the lower
 * half.
 */
async function emulatePhone(page: Page): Promise<() => Promise<void>> {
  // A CDP session belongs to one page, so the newcomer's page needs its own call.
  const session = await page.context().newCDPSession(page)
  const setHeight = async (height: number) => {
    const metrics = { width: 390, height, deviceScaleFactor: 1, mobile: true }
    await session.send('Emulation.setDeviceMetricsOverride', metrics)
  }
  await setHeight(844)
  // Going from 844 to 480 takes 364 pixels off the height; the width stays 390.
  return () => setHeight(480)
}

journey(
  'search results and errors stay visible above a phone’s keyboard',
  async ({ page, openAs, open, signIn, expectedErrors }) => {
    expectedErrors.push(/409 \(Conflict\)/)
    await signIn('mika')
    const openKeyboard = await emulatePhone(page)
    await open('/feed')
    const { tap } = await touchInput(page)
    await tap(page.getByRole('button', { name: 'Прикрепить к посту' }))
    await tap(page.getByRole('menuitem', { name: 'Аниме' }))
    const search = page.getByLabel('Поиск аниме', { exact: true })
    await search.waitFor()
    await openKeyboard()
    await search.fill('зарубк')
    const find = page.getByRole('button', { name: 'Прикрепить Третья зарубка на клинке' }).first()
    await find.waitFor()
    expect(await isOnScreen(find)).toBe(true)

    const newcomer = await openAs('new')
    await (await emulatePhone(newcomer))()
    await newcomer.goto('/setup-profile')
    await newcomer.getByLabel('Имя', { exact: true }).fill('Новенький')
    await newcomer.getByLabel('Юзернейм').fill('mika')
    await newcomer.keyboard.press('Enter')
    const refusal = newcomer.getByText('Это имя пользователя уже занято')
    await refusal.waitFor()
    // Polled, because the page may scroll to the message after its text appears.
    await expect.poll(() => isOnScreen(refusal)).toBe(true)
  },
)

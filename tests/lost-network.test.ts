/*
 * Checks that a page repeats its failed requests by itself once the network is back, first for the
 * whole API and then for the catalog with its pictures. The failures come from aborted routes, and
 * no repeat button is pressed.
 */
import { expect } from 'vitest'
import { journey } from './journey'

journey(
  'what failed without a network is read again when it is back',
  async ({ page, context, open, signIn, expected }) => {
    expected.push(/net::ERR/)
    await signIn('mika')
    await page.route(/api\/v1/, (route) => route.abort('internetdisconnected'))
    await open('/feed')
    const notice = page.getByText('Нет соединения. Пробуем снова…')
    await notice.waitFor()
    expect(await page.getByRole('dialog').count()).toBe(0)

    await page.unroute(/api\/v1/)
    // Lifting the route tells the page nothing. Going offline and online again makes the browser
    // report a restored connection, which is the signal under test.
    await context.setOffline(true)
    await context.setOffline(false)
    await notice.waitFor({ state: 'detached' })
    await page.getByRole('button', { name: 'Меню профиля: Мика' }).waitFor()

    const catalogue = /api\/v1\/anime|\/t\/p\//
    await page.route(catalogue, (route) => route.abort('internetdisconnected'))
    await page.getByRole('link', { name: 'Vantik' }).first().click()
    const repeat = page.getByRole('main').getByRole('button', { name: 'Повторить' })
    await repeat.first().waitFor()
    const brokenPictures = page.locator('main img[data-image-state=error]')
    await brokenPictures.first().waitFor()
    await page.unroute(catalogue)
    await context.setOffline(true)
    await context.setOffline(false)
    await expect.poll(() => repeat.count()).toBe(0)
    await expect.poll(() => brokenPictures.count()).toBe(0)
  },
)

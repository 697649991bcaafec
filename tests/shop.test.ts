/*
 * Takes the shop through a purchase and through the end of its week. The first journey records the
 * checkout requests and then asks the API for the profile, so it checks both what was sent and
 * what the server kept. The second moves the site's clock and the browser's by the same amount
 * while the fitting dialog is open.
 */
import { expect } from 'vitest'
import type { ShopCatalogResponse } from '@/shared/contracts/shop.contract'
import { dismiss } from './support/actions/dismiss'
import { holdRequests } from './support/actions/hold-requests'
import { journey } from './support/journey'

journey(
  'a bundle can be previewed, bought once and equipped everywhere',
  async ({ page, open, signIn, expectedErrors }) => {
    const orders: unknown[] = []
    page.on('request', (request) => {
      if (request.url().endsWith('/checkout')) orders.push(request.postDataJSON())
    })
    await signIn('sova')
    // A choice made before the user has loaded isn't lost.
    const releaseUser = await holdRequests(page, '**/users/me')
    await open('/shop')
    const fox = page.getByRole('button', { name: 'Лисичка' })
    await fox.click()
    const room = page.getByRole('dialog', { name: 'Примерочная' })
    await room.getByText('300').first().waitFor()
    releaseUser()
    await room.getByRole('button', { name: 'Обложка', exact: true }).click()
    await room.getByRole('button', { name: 'Обложка, Common, вариант 6, 120 монет' }).click()
    // The cover joins the bundle: 300 + 120 = 420.
    await room.getByText('420').waitFor()

    // The response is lost; the order isn't.
    expectedErrors.push(/net::ERR_FAILED/)
    await page.route(
      /checkout$/,
      async (route) => {
        // The server handles the order during fetch; abort then gives the page a network error
        // instead of the answer. The route applies once, so the retry isn't intercepted.
        await route.fetch()
        await route.abort()
      },
      { times: 1 },
    )
    const buy = room.getByRole('button', { name: 'Купить комплект и надеть' })
    await buy.click()
    await page.locator('.toaster [data-type=error]').waitFor()
    // The button keeps the focus for another try.
    await room.getByRole('button', { name: 'Надеть комплект', disabled: false }).waitFor()
    await page.keyboard.press('Enter')
    await room.waitFor({ state: 'detached' })
    expect(orders).toHaveLength(2)
    expect(orders[0]).toEqual(orders[1])

    // Had the repeated order been charged too, the balance would be 420 lower, 7 960.
    await page.getByRole('link', { name: 'Баланс: 8 380 монет' }).waitFor()
    // The focus is back on the card that opened the dialog.
    await fox.and(page.locator(':focus')).getByText('Приобретено').waitFor()
    const { profile } = await (await page.request.get('/api/v1/me/shop')).json()
    expect(profile).toMatchObject({
      avatar: '/people/avatar-kitsune.webp',
      cover: '/people/cover-field.webp',
    })
  },
)

journey('a new week replaces the shop’s items', async ({ page, site, open, signIn }) => {
  await signIn('mika')
  const catalog: ShopCatalogResponse = await (await page.request.get('/api/v1/shop')).json()
  // Both times come from the server, so this machine's clock doesn't affect the difference.
  const rest = Date.parse(catalog.expires_at) - Date.parse(catalog.server_time)
  await page.clock.install()
  await open('/shop')
  await page.evaluate(() => localStorage.removeItem('vantik_social_promo_shown_at'))
  await page.getByRole('button', { name: catalog.items[0]?.name ?? '' }).click()
  const room = page.getByRole('dialog', { name: 'Примерочная' })
  await room.getByText('Итого2 400').waitFor()
  // The site moves first: when the page's timers fire, the server must already have the new week.
  site.world.advance(rest)
  await page.clock.fastForward(rest)
  await room.getByText('Витрина обновилась. Убери недоступные предметы').waitFor()
  await room.getByText('ИтогоНедоступно').waitFor()
  await room.getByRole('button', { name: 'Сбросить' }).click()
  await room.getByRole('button', { name: 'Надеть комплект' }).waitFor()
  // The daily reward and the invitation to the site's channels have waited their turn.
  const dialog = page.getByRole('dialog', { includeHidden: true })
  expect(await dialog.count()).toBe(1)
  await dismiss(dialog)
  const unasked = ['ЕЖЕДНЕВНАЯ СЕРИЯ', 'Оставайся на связи']
  const seen: (string | undefined)[] = []
  while (seen.length < unasked.length) {
    const text = await dialog.innerText()
    seen.push(unasked.find((name) => text.includes(name)))
    await dismiss(dialog)
  }
  // The two dialogs may come in either order, hence the sorting; the expected names are already
  // sorted. An unknown dialog adds undefined and fails the comparison.
  expect(seen.toSorted()).toEqual(unasked)
  await page.getByRole('heading', { name: 'Магазин' }).and(page.locator(':focus')).waitFor()
})

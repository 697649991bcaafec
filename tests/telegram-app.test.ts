/*
 * Runs the site inside a simulated Telegram client and checks sign-in, layout and scrolling. In
 * each journey insideTelegram first installs the bridge script in the context and returns the
 * launch fragment, which is appended to /terms; the bridge therefore exists before the page's own
 * scripts run. Sign-in is judged by asking the API who the context's user is.
 */
import type { BrowserContext } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './support/journey'
import { insideTelegram } from './support/native/telegram'

/**
 * The context's requests share cookies with its pages, so this sees the session that the page has
 * obtained.
 */
const currentUser = async (context: BrowserContext) =>
  (await context.request.get('/api/v1/users/me')).json()
/**
 * The name matches first_name in the launch data of insideTelegram.
 */
const tasya = { linked_accounts: [{ provider: 'telegram', provider_name: 'Тася' }] }

journey(
  'Telegram signs its user in, and the site starts even without full screen',
  async ({ context, page, open }) => {
    const launch = await insideTelegram(context, {
      fullscreen: ['fullscreen_failed', { error: 'UNSUPPORTED' }],
    })
    await open(`/terms${launch}`)
    await page.getByText('Telegram не разрешил полноэкранный режим.').waitFor()
    // The launch data, which identifies the user, must not stay in the address.
    expect(new URL(page.url()).hash).toBe('')
    await expect.poll(() => currentUser(context)).toMatchObject(tasya)
    const requests = await page.evaluate(() => window.telegram.requests)
    // Only the last three requests and their order are fixed; others may come before them.
    expect(requests.slice(-3)).toEqual([
      'web_app_ready',
      'web_app_expand',
      'web_app_request_fullscreen',
    ])
  },
)

journey('a reload in Telegram restores the page', async ({ context, page, open }) => {
  await open(`/terms${await insideTelegram(context)}`)
  await page.getByRole('button', { name: /Меню профиля/ }).waitFor()
  const scrolled = () => page.evaluate(() => scrollY)
  await page.mouse.wheel(0, 600)
  await expect.poll(scrolled).toBe(600)
  await page.reload()
  await page.getByRole('heading', { level: 1 }).waitFor()
  // A precision of -1 allows a difference of less than 5 pixels, so 596 passes and 606 fails.
  await expect.poll(scrolled).toBeCloseTo(600, -1)
})

journey(
  'the site starts in an unresponsive client, and adapts its layout once it responds',
  async ({ context, page, open }) => {
    await open(`/terms${await insideTelegram(context, { isSilent: true })}`)
    const header = page.getByRole('banner')
    const room = () => header.evaluate((element) => getComputedStyle(element).paddingTop)
    expect(await room()).toBe('0px')
    // The silent bridge has recorded the requests; this answers them all, including the one for
    // the content's safe area.
    await page.evaluate(() => window.telegram.answerAll())
    // Telegram's own buttons cover the top 46 pixels.
    await expect.poll(room).toBe('46px')
  },
)

journey(
  'a sign-in whose request was lost is repeated when the connection is back',
  async ({ context, page, open, expectedErrors }) => {
    expectedErrors.push(/net::ERR/)
    const signIn = '**/api/v1/auth/tma'
    await page.route(signIn, (route) => route.abort('internetdisconnected'))
    await open(`/terms${await insideTelegram(context)}`)
    await page.getByText('Нет соединения. Пробуем снова…').waitFor()
    // The route must go first, or the repeated request would be aborted too. Going offline and
    // back then gives the page an online event.
    await page.unroute(signIn)
    await context.setOffline(true)
    await context.setOffline(false)
    await expect.poll(() => currentUser(context)).toMatchObject(tasya)
  },
)

// Version 6.0 is below 8, so its launch data has no signature; a null theme leaves out the colour
// parameter.
for (const [client, differences] of Object.entries({
  'the first version': { version: '6.0' },
  'a client without colours': { theme: null },
  'a client that stores nothing': { stores: false },
  'a client with colours of its own kind': {
    theme: { bg_color: '#0b1214ff', text_color: 'none', hint_color: null },
  },
})) {
  journey(`the site starts in ${client}`, async ({ context, page, open }) => {
    await open(`/terms${await insideTelegram(context, differences)}`)
    await page.getByRole('heading', { level: 1 }).waitFor()
    expect(new URL(page.url()).hash).toBe('')
    await expect.poll(() => currentUser(context)).toMatchObject(tasya)
  })
}

import { expect } from 'vitest'
import { journey } from './journey'
import { insideTelegram } from './native/telegram'

journey(
  'Telegram signs its user in, and the site starts without the full screen too',
  async ({ context, page, open }) => {
    const launch = await insideTelegram(context, ['fullscreen_failed', { error: 'UNSUPPORTED' }])
    await open(`/terms${launch}`)
    await page.getByText('Telegram не разрешил полноэкранный режим.').waitFor()
    expect(new URL(page.url()).hash).toBe('')

    const whoAmI = async () => (await context.request.get('/api/v1/users/me')).json()
    await expect
      .poll(whoAmI)
      .toMatchObject({ linked_accounts: [{ provider: 'telegram', provider_name: 'Тася' }] })
    const requests = await page.evaluate(() => Reflect.get(window, 'telegramRequests'))
    expect(requests.slice(-3)).toEqual([
      'web_app_ready',
      'web_app_expand',
      'web_app_request_fullscreen',
    ])
    // Telegram's own buttons lie over the top 46 pixels.
    const header = page.getByRole('banner')
    expect(await header.evaluate((element) => getComputedStyle(element).paddingTop)).toBe('46px')
  },
)

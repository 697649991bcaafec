import { expect } from 'vitest'
import { journey } from './journey'

journey('a day’s visit is celebrated once', async ({ page, context, site, open, signIn }) => {
  await signIn('mika')
  site.world.advance(86_400_000)
  await open('/games')
  const dialog = page.getByRole('dialog', { name: 'ЕЖЕДНЕВНАЯ СЕРИЯ' })
  await dialog.getByText('дня подряд', { exact: true }).waitFor()
  await dialog.getByRole('listitem', { name: 'День 43: сегодня' }).waitFor()
  await dialog.getByRole('button', { name: 'Отлично!' }).click()
  await dialog.waitFor({ state: 'detached' })

  const other = await context.newPage()
  const told = other.waitForResponse(/acknowledge/)
  await other.goto('/games')
  expect(await (await told).json()).toEqual({ claimed: false })
  await other.getByRole('button', { name: 'Меню профиля: Мика' }).click()
  await other.getByRole('menuitem', { name: 'Профиль' }).waitFor()
  expect(await other.getByRole('dialog').count()).toBe(0)
})

journey(
  'the celebration waits until the hands rest, and gives the player its keys back',
  async ({ page, site, open, signIn }) => {
    const dialog = page.getByRole('dialog', { name: 'ЕЖЕДНЕВНАЯ СЕРИЯ' })
    const day = 86_400_000
    /** Keeps the reward back until the returned function is called. */
    async function holdReward(): Promise<() => void> {
      let release = () => {}
      const released = new Promise<void>((resolve) => {
        release = resolve
      })
      await page.route('**/me/progression/daily', async (route) => {
        await released
        await route.fallback()
      })
      return release
    }
    await signIn('mika')
    site.world.advance(day)
    const giveFirst = await holdReward()
    await open('/messages/nika')
    const field = page.getByRole('textbox', { name: 'Сообщение' })
    await field.click()
    await page.keyboard.type('Кто смотрит ')
    const ready = page.waitForResponse(/daily-reward-celebration.*js/)
    giveFirst()
    await ready
    await page.keyboard.type('вечером новую серию?', { delay: 30 })
    expect(await field.inputValue()).toBe('Кто смотрит вечером новую серию?')
    await field.fill('')
    await dialog.waitFor()
    await page.keyboard.press('Escape')

    site.world.advance(day)
    const giveSecond = await holdReward()
    await open('/anime/101')
    const player = page.getByRole('region', { name: 'Прилив у красных ворот' })
    await player.getByRole('button', { name: 'Воспроизвести' }).click()
    await player.getByRole('button', { name: 'Пауза' }).waitFor()
    giveSecond()
    await dialog.waitFor()
    await page.keyboard.press('Escape')
    await dialog.waitFor({ state: 'detached' })
    await page.keyboard.press('k')
    await player.getByRole('button', { name: 'Воспроизвести' }).waitFor()
  },
)

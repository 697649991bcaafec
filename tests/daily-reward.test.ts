import type { Route } from 'playwright-core'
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
    const claims: Route[] = []
    await page.route('**/me/progression/daily', (route) => void claims.push(route))
    const answerClaim = async () => {
      await expect.poll(() => claims.length).toBe(1)
      await claims.pop()?.continue()
    }
    await signIn('mika')
    site.world.advance(day)
    await open('/messages/nika')
    const field = page.getByRole('textbox', { name: 'Сообщение' })
    await field.pressSequentially('Кто смотрит ')
    await answerClaim()
    await page.waitForResponse(/daily-reward-celebration.*js/)
    await page.keyboard.type('вечером новую серию?', { delay: 30 })
    expect(await field.inputValue()).toBe('Кто смотрит вечером новую серию?')
    await field.fill('')
    await dialog.waitFor()
    await page.keyboard.press('Escape')

    site.world.advance(day)
    await open('/anime/101')
    const player = page.getByRole('region', { name: 'Прилив у красных ворот' })
    await player.getByRole('button', { name: 'Воспроизвести' }).click()
    await player.getByRole('button', { name: 'Пауза' }).waitFor()
    await answerClaim()
    await dialog.waitFor()
    await page.keyboard.press('Escape')
    await dialog.waitFor({ state: 'detached' })
    await page.keyboard.press('k')
    await player.getByRole('button', { name: 'Воспроизвести' }).waitFor()
  },
)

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

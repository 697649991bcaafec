/*
 * Checks when the daily reward dialog may open: once a day, not during typing or playback, and not
 * together with another automatic dialog. The journeys move the server's world forward by a day to
 * make a reward due, and hold back requests to choose the moment at which it arrives. A hold has
 * to be in place before the page opens, or the request would slip past it.
 */
import { expect } from 'vitest'
import { dismiss } from './support/actions/dismiss'
import { holdRequests } from './support/actions/hold-requests'
import { chunkUrl } from './support/built-chunks'
import { journey } from './support/journey'

const invitationScript = chunkUrl('src/app/social-promo/channel-invitation.tsx')

journey('the daily reward is shown once a day', async ({ page, context, site, open, signIn }) => {
  await signIn('mika')
  // 86,400,000 ms is 24 × 60 × 60 × 1000, one day.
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
  // The second tab asks as well, but is told that the reward was already acknowledged.
  expect(await (await told).json()).toEqual({ claimed: false })
  // Using the menu gives a late dialog time to appear and would fail if one covered the page.
  await other.getByRole('button', { name: 'Меню профиля: Мика' }).click()
  await other.getByRole('menuitem', { name: 'Профиль' }).waitFor()
  expect(await other.getByRole('dialog').count()).toBe(0)
})

journey(
  'the daily reward waits for input and playback to pause, and then returns the focus to the player',
  async ({ page, site, open, signIn }) => {
    const dialog = page.getByRole('dialog', { name: 'ЕЖЕДНЕВНАЯ СЕРИЯ' })
    const day = 86_400_000
    const holdReward = () => holdRequests(page, '**/me/progression/daily')
    await signIn('mika')
    site.world.advance(day)
    const releaseFirst = await holdReward()
    await open('/messages/nika')
    const field = page.getByRole('textbox', { name: 'Сообщение' })
    await field.click()
    await page.keyboard.type('Кто смотрит ')
    const ready = page.waitForResponse(/acknowledge/)
    // The reward arrives in the middle of the sentence. The remaining 20 characters take about 600
    // ms at 30 ms each, and losing the focus to a dialog would leave the text incomplete.
    releaseFirst()
    await ready
    await page.keyboard.type('вечером новую серию?', { delay: 30 })
    expect(await field.inputValue()).toBe('Кто смотрит вечером новую серию?')
    await field.fill('')
    await dismiss(dialog)

    // Another day has to pass, as the reward of the previous one has been used.
    site.world.advance(day)
    const releaseSecond = await holdReward()
    await open('/anime/101')
    const player = page.getByRole('region', { name: 'Прилив у красных ворот' })
    await player.getByRole('button', { name: 'Воспроизвести' }).click()
    await player.getByRole('button', { name: 'Пауза' }).waitFor()
    const isClaimed = page.waitForResponse('**/me/progression/daily')
    releaseSecond()
    await isClaimed
    // Longer than the pause in user input that the dialog waits for.
    await page.waitForTimeout(4000)
    expect(await dialog.count()).toBe(0)
    // Pauses the player, after which the waiting dialog may open. The same key resumes playback
    // once the dialog is dismissed.
    await page.keyboard.press('k')
    await dismiss(dialog)
    await page.keyboard.press('k')
    await player.getByRole('button', { name: 'Пауза' }).waitFor()
  },
)

journey(
  'automatic dialogs wait for each other, even if their scripts load late',
  async ({ page, site, open, signIn }) => {
    await signIn('mika')
    site.world.advance(86_400_000)
    const giveReward = await holdRequests(page, '**/me/progression/daily')
    const releaseInvitation = await holdRequests(page, invitationScript)
    const invitationAsked = page.waitForRequest(invitationScript)
    // Timers are replaced before the page loads, so the delays below pass only when the test runs
    // the clock.
    await page.clock.install()
    await open('/games')
    // Storage belongs to the site's origin, so it can be changed only once a page is open.
    await page.evaluate(() => localStorage.removeItem('vantik_social_promo_shown_at'))
    await page.clock.runFor(25_000)
    await invitationAsked
    const rewardShown = page.waitForResponse(/acknowledge/)
    giveReward()
    await rewardShown
    await page.clock.runFor(1000)
    // The invitation was requested first but its script comes after the reward, so both are now
    // ready to open.
    releaseInvitation()
    // An open modal can hide other dialogs from the accessibility tree; includeHidden makes sure
    // that a second one is counted too.
    const dialog = page.getByRole('dialog', { includeHidden: true })
    await dialog.first().waitFor()
    await page.clock.runFor(1000)
    expect(await dialog.count()).toBe(1)
    // The invitation keeps its earlier turn, and the reward follows only after it is dismissed.
    await dismiss(dialog.filter({ hasText: 'Оставайся на связи' }))
    await dialog.filter({ hasText: 'ЕЖЕДНЕВНАЯ СЕРИЯ' }).waitFor()
  },
)

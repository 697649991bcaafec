/*
 * Follows the keyboard focus after mouse clicks on controls and choices in menus. A key is pressed
 * after each of them and the video's state is read, since a changed state proves that the key
 * reached the player. The steps of the first journey form one sequence of pausing and playing, so
 * removing one reverses what the later keys do. The second journey waits longer than the controls'
 * own timeout to show that an open menu keeps them.
 */
import { expect } from 'vitest'
import { playerTimings } from '@/player/common/player-timings'
import { pressControl } from './support/actions/player-controls'
import { journey } from './support/journey'

journey(
  'after a click on a control, the keyboard still controls the player',
  async ({ page, open, site }) => {
    await open('/anime/101')
    const player = page.locator('dialog.player')
    const video = player.locator('video')
    const state = () =>
      video.evaluate(({ paused, currentTime }: HTMLVideoElement) => ({
        paused,
        time: Math.round(currentTime),
      }))
    await player.getByRole('button', { name: 'Начать просмотр' }).click()
    await expect.poll(state).toMatchObject({ paused: false })

    await pressControl(page, 'Пауза')
    const { time } = await state()
    await page.keyboard.press('ArrowRight')
    // One arrow press is ten seconds. The video is paused, so the sum is exact.
    await expect.poll(state).toEqual({ paused: true, time: time + 10 })
    await player.getByRole('button', { name: 'Полный экран' }).click()
    await player.getByRole('button', { name: 'Выйти из полноэкранного режима' }).waitFor()
    // Space would press a button that still had the focus, and here that would leave full screen.
    // The two checks show that it started playback instead.
    await page.keyboard.press('Space')
    await expect.poll(state).toMatchObject({ paused: false })
    expect(await page.evaluate(() => document.fullscreenElement !== null)).toBe(true)

    // A menu's button closes it, although pressing it moves the focus.
    await pressControl(page, 'Настройки плеера')
    await page.getByRole('menu').waitFor()
    await pressControl(page, 'Настройки плеера')
    await page.getByRole('menu').waitFor({ state: 'detached' })

    // Choosing a menu item returns the focus too. The last frame covers the video until the next one is ready.
    site.faults.add({ path: '/anime/player/source', delay: 500 })
    // The file comes later than the delayed answer about the source, so the held frame stays long
    // enough to be measured.
    await page.route('**/media/film-360.mp4', async (route) => {
      await new Promise((done) => setTimeout(done, 1500))
      await route.continue()
    })
    await pressControl(page, 'Настройки плеера')
    await page.getByRole('menuitem', { name: 'Качество' }).click()
    await page.getByRole('menuitemradio', { name: '360p' }).click()
    const held = player.locator('canvas:not([hidden])')
    await held.waitFor()
    // The frame has to lie exactly over the video, or the picture would jump when it appears and
    // disappears.
    expect(await held.boundingBox()).toEqual(await video.boundingBox())
    // The change of quality isn't shown as a pause.
    await player.getByRole('button', { name: 'Пауза' }).waitFor()
    // The new video must be in place before the next key, so that it acts on a finished change.
    await held.waitFor({ state: 'detached' })
    await page.keyboard.press('Escape')
    await page.getByRole('menu').waitFor({ state: 'detached' })
    await page.keyboard.press('k')
    await expect.poll(state).toMatchObject({ paused: true })
    await pressControl(page, /^Озвучка: /)
    // Choosing the current dub again changes nothing, but it still has to close the list and give
    // the focus back.
    await page.getByRole('option', { selected: true }).click()
    await page.getByRole('option').first().waitFor({ state: 'detached' })
    await page.keyboard.press('k')
    await expect.poll(state).toMatchObject({ paused: false })
  },
)

journey(
  'the controls stay visible while a menu is open, and the focus returns to the player afterwards',
  async ({ page, open }) => {
    await open('/anime/101')
    const player = page.locator('dialog.player')
    await player.getByRole('button', { name: 'Начать просмотр' }).click()
    // Playback has to be running, because a paused player keeps its controls anyway.
    await player.getByRole('button', { name: 'Пауза' }).waitFor()
    await pressControl(page, /^Серия/)
    await page.getByRole('listbox').waitFor()
    // Longer than the controls stay visible by themselves.
    await page.waitForTimeout(playerTimings.controlsHideMs + 500)
    expect(await player.locator('.player-bar[inert]').count()).toBe(0)
    await page.keyboard.press('Escape')
    await page.getByRole('listbox').waitFor({ state: 'detached' })
    // The focus may be on the player or on something inside it. This waits, as it can arrive after
    // the list has gone.
    await page.locator('dialog.player:is(:focus, :has(:focus))').waitFor()
  },
)

/*
 * Drives the component gallery's sample player, first with keyboard and mouse, then with touches
 * on a phone. findPlayer supplies the player's region and a reader of the video element, so the
 * checks see the real playback as well as the labels. Within a journey the steps build on one
 * another: each starts from the position, the pause state and the focus that the previous one
 * left.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { kitJourney } from './component-gallery/journey'
import { pressControl } from './support/actions/player-controls'

/**
 * Used for the failing request; findPlayer has a local of the same name that means the element.
 */
const video = '**/media/film-720.mp4'

async function findPlayer(page: Page) {
  const player = page.getByRole('region', { name: 'Короткий фильм' })
  await player.scrollIntoViewIfNeeded()
  const video = player.locator('video')
  // Whole seconds let a paused video be compared with a plain number.
  const state = () =>
    video.evaluate(({ currentTime, paused, playbackRate }: HTMLVideoElement) => ({
      time: Math.round(currentTime),
      paused,
      playbackRate,
    }))
  return { player, state }
}

kitJourney(
  'the player works with keyboard and mouse, and recovers from an error',
  async ({ page, openGallery, expectedErrors }) => {
    expectedErrors.push(/Player media error|Failed to load resource/)
    // Set before the gallery opens, so that the first load fails. After one use the route is gone
    // and the retry reaches the real file.
    await page.route(video, (route) => route.fulfill({ status: 503 }), { times: 1 })
    await openGallery()
    const { player, state } = await findPlayer(page)
    await player.getByRole('alert').getByText('Не удалось загрузить видео.').waitFor()
    await player.getByRole('button', { name: 'Повторить' }).click()
    // The length is known once the video's metadata has loaded, so this shows that the retry
    // worked.
    await player.getByText('01:40').waitFor()

    const surface = player.locator('[data-player-surface]')
    await surface.focus()
    await page.keyboard.press('Enter')
    await player.getByRole('button', { name: 'Пауза' }).waitFor()
    await page.keyboard.press('ArrowRight')
    await page.keyboard.press('ArrowRight')
    // Two presses of ten seconds each, plus the time played meanwhile. A precision of -1 accepts a
    // difference of less than 5, so 15 is just outside and 24 passes.
    await expect.poll(state).toMatchObject({ paused: false, time: expect.closeTo(20, -1) })
    const bar = player.locator('.player-bar')
    // A present boolean attribute reads as an empty string and a missing one as null, so this
    // waits for the controls to hide.
    await expect.poll(() => bar.getAttribute('inert')).toBe('')
    await page.keyboard.press('Tab')
    // Inert controls can't take the focus, so the bar must have become active before Tab moved on.
    expect(await bar.locator(':focus').count(), 'Tab shows the controls').toBe(1)
    await player.getByRole('button', { name: 'Пауза' }).focus()
    await expect.poll(() => bar.getAttribute('inert')).toBe('')
    // Controls that hide return the focus to the player: the next key still reaches it.
    await page.keyboard.press('k')
    await expect.poll(state).toMatchObject({ paused: true })
    await page.keyboard.press('Tab')
    expect(await player.locator(':focus').count()).toBe(1)

    const position = player.getByRole('slider', { name: 'Позиция воспроизведения' })
    const line = await player.locator('.seek').first().boundingBox()
    if (!line) throw new Error('The seek bar is missing')
    // Pressed at a quarter and dragged to half of the line, which is from 25 to 50 seconds of the
    // 100.
    await page.mouse.move(line.x + line.width / 4, line.y + line.height / 2)
    await page.mouse.down()
    await page.mouse.move(line.x + line.width / 2, line.y + line.height / 2)
    // The pointer already stands at 50, while the paused video is still near 20.
    expect((await state()).time, 'the video seeks when the mouse button is released').toBeLessThan(
      30,
    )
    await page.mouse.up()
    await expect.poll(() => position.getAttribute('aria-valuetext')).toBe('00:50 из 01:40')
    // The video is paused, so the time is exactly 50.
    expect((await state()).time).toBe(50)

    await pressControl(player, 'Настройки плеера')
    await page.getByRole('menuitem', { name: 'Скорость' }).click()
    await page.getByRole('menuitemradio', { name: '1.5x' }).click()
    await page.keyboard.press('Escape')
    expect((await state()).playbackRate).toBe(1.5)

    await pressControl(player, 'Серия: 7 серия')
    // Without exact, the name would fit '17 серия' and '27 серия' too.
    const chosen = page.getByRole('option', { name: '7 серия', exact: true })
    // Opening the list has to put the focus on the current episode; the End key then moves from
    // there to the last of the 300.
    await chosen.and(page.locator(':focus')).waitFor()
    await page.keyboard.press('End')
    await page.getByRole('option', { name: '300 серия' }).press('Enter')
    await player.getByRole('button', { name: 'Серия: 300 серия' }).waitFor()
  },
)

kitJourney(
  'on a phone, touches play, seek, speed up and fill the screen',
  async ({ page, openGallery }) => {
    await page.setViewportSize({ width: 390, height: 844 })
    await page.addInitScript(() => {
      // Makes the browser report that it can't show elements in full screen, so the player has to
      // cover the window with a dialog instead.
      Object.defineProperty(Document.prototype, 'fullscreenEnabled', { value: false })
    })
    await openGallery()
    const { player, state } = await findPlayer(page)
    await player.getByText('01:40').waitFor()
    const session = await page.context().newCDPSession(page)
    const box = await player.locator('[data-player-surface]').boundingBox()
    if (!box) throw new Error('The picture is missing')
    // The share runs from the left edge to the right: 0.5 is the middle and 0.9 lies near the
    // right edge. The box was measured once, so the page mustn't scroll between touches.
    const touch = (share: number) =>
      session.send('Input.dispatchTouchEvent', {
        type: 'touchStart',
        touchPoints: [{ x: box.x + box.width * share, y: box.y + box.height * 0.45 }],
      })
    const letGo = () =>
      session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    // Sent without waiting in between, because a finger that rests too long counts as a hold,
    // which speeds the video up.
    await Promise.all([touch(0.5), letGo()])
    await expect.poll(state).toMatchObject({ paused: false })
    // Sent together: on a slow machine two separate taps wouldn't count as a double tap.
    await Promise.all([touch(0.9), letGo(), touch(0.9), letGo()])
    await player.getByText('+10 сек').waitFor()
    await expect.poll(async () => (await state()).time).toBeGreaterThan(9)
    // The finger stays down until letGo, so this is a hold.
    await touch(0.5)
    await expect.poll(state).toMatchObject({ playbackRate: 2 })
    await letGo()
    // Lifting the finger restores the speed and isn't taken for a tap, which would have paused the
    // video.
    await expect.poll(state).toMatchObject({ playbackRate: 1, paused: false })

    // Compared at the end: leaving full screen must bring the page back to where it was.
    const position = await page.evaluate(() => window.scrollY)
    await pressControl(player, 'Полный экран')
    const dialog = page.getByRole('dialog', { name: 'Короткий фильм' })
    expect(await dialog.boundingBox()).toMatchObject({ width: 390, height: 844 })
    await pressControl(dialog, 'Настройки плеера')
    await dialog.getByRole('menuitem', { name: 'Скорость' }).waitFor()
    await page.keyboard.press('Escape')
    // The menu has to be gone before the next Escape, so that the first closes the menu and the
    // second leaves full screen.
    await dialog.getByRole('menu').waitFor({ state: 'detached' })
    await page.keyboard.press('Escape')
    await player.getByRole('button', { name: 'Полный экран' }).waitFor()
    expect(await page.evaluate(() => window.scrollY)).toBe(position)
    expect(await state()).toMatchObject({ paused: false })
  },
)

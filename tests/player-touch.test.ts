/*
 * Covers touches on the player and changes of the window's size and orientation. pauseEpisode
 * prepares a paused episode and returns functions that read its state and find points on the
 * picture and the seek bar; the drag journeys combine these with touchInput. A drag leaves the
 * finger down until letGo, so a journey can look at the page in between. The later journeys set up
 * their own page, because they need a playing video, another size or changed browser features.
 */
import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { playerTimings } from '@/player/common/player-timings'
import { pressControl } from './support/actions/player-controls'
import { centerOf, type Point, touchInput } from './support/actions/touch'
import { videoState } from './support/actions/video-state'
import { journey } from './support/journey'

/** Pauses an episode on a phone, so that its controls stay visible. */
async function pauseEpisode(page: Page, open: (path: string) => Promise<void>) {
  await page.setViewportSize({ width: 390, height: 844 })
  await open('/anime/101')
  await page.getByRole('button', { name: 'Начать просмотр' }).click()
  await pressControl(page, 'Пауза')
  const bar = page.locator('.player-bar')
  const pointOn = async (target: Locator, share: number): Promise<Point> => {
    const box = await target.boundingBox()
    if (!box) throw new Error('It isn’t in sight')
    return [box.x + box.width * share, box.y + box.height / 2]
  }
  return {
    touch: await touchInput(page),
    state: () =>
      page.locator('video').evaluate(({ currentTime, paused }: HTMLVideoElement) => ({
        position: currentTime,
        paused,
      })),
    // A present attribute reads as an empty string, which is falsy, hence the comparison with
    // null.
    areControlsHidden: async () => (await bar.getAttribute('inert')) !== null,
    onVideo: (share: number) => pointOn(page.locator('[data-player-surface]'), share),
    onLine: (share: number) => pointOn(bar.locator('.seek').first(), share),
  }
}

journey('the controls stay visible while the seek bar is being dragged', async ({ page, open }) => {
  const { state, touch, areControlsHidden, onLine } = await pauseEpisode(page, open)
  await touch.drag(await onLine(0.2), await onLine(0.6))
  // Starts playback while the finger is still down. Without it the pause alone would keep the
  // controls visible.
  await page.keyboard.press('k')
  await expect.poll(state).toMatchObject({ paused: false })
  // Longer than the controls stay visible by themselves.
  await page.waitForTimeout(playerTimings.controlsHideMs + 500)
  expect(await areControlsHidden()).toBe(false)
  // The finger already points at 60 seconds, but the video has just played on from near its start.
  expect((await state()).position, 'the video seeks when the finger is lifted').toBeLessThan(50)
  await touch.letGo()
  // Share 0.6 of 100 seconds is 60; the bound leaves a second for the rounding of the touch point.
  await expect.poll(async () => (await state()).position).toBeGreaterThan(59)
  // Once the finger is lifted the controls hide again, so the drag was what kept them.
  await expect.poll(areControlsHidden).toBe(true)
})

journey(
  'a swipe over the video, or upwards from the seek bar, doesn’t affect playback',
  async ({ page, open }) => {
    const { state, touch, onVideo, onLine } = await pauseEpisode(page, open)
    const before = await state()
    await touch.drag(await onVideo(0.4), await onVideo(0.65))
    await touch.letGo()
    const top = await page.evaluate(() => scrollY)
    const [x, y] = await onLine(0.8)
    // Goes straight up by 150 pixels, which is a scroll of the page although it starts on the seek
    // bar.
    await touch.drag([x, y], [x, y - 150])
    await touch.letGo()
    // The page did move, so the gesture was carried out and not simply ignored.
    await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(top)
    // The video is paused, so even the unrounded position has to be equal.
    expect(await state()).toEqual(before)
  },
)

journey(
  'a tablet whose volume is set by hardware buttons only offers mute',
  async ({ page, open }) => {
    await page.addInitScript(() => {
      const { prototype } = HTMLMediaElement
      // Assigning a volume has no effect and reading gives 1. The empty setter is needed, because
      // without one an assignment in strict code would throw.
      Object.defineProperty(prototype, 'volume', { get: () => 1, set: () => {} })
    })
    await page.setViewportSize({ width: 1024, height: 768 })
    await open('/anime/101')
    await page.getByRole('button', { name: 'Выключить звук' }).waitFor()
    // The mute button is awaited first: on a page that hasn't drawn the player yet, this wait
    // would pass at once.
    await page.getByRole('slider', { name: 'Громкость' }).waitFor({ state: 'detached' })
  },
)

journey('a press outside an open menu doesn’t affect playback', async ({ page, open }) => {
  await open('/anime/101')
  await page.getByRole('button', { name: 'Начать просмотр' }).click()
  const isPaused = async () => (await videoState(page)).paused
  await expect.poll(isPaused).toBe(false)
  const touch = await touchInput(page)
  const video = page.locator('[data-player-surface]')
  // Scrolling closes a menu.
  const click = async () => page.mouse.click(...(await centerOf(video)))
  // Mouse and finger each get a newly opened list, since the press before has closed it.
  for (const press of [click, () => touch.tap(video)]) {
    await pressControl(page, /^Озвучка/)
    await page.getByRole('listbox').waitFor()
    await press()
    await page.getByRole('listbox').waitFor({ state: 'detached' })
    // The video still plays, so the press was used up by closing the list.
    expect(await isPaused()).toBe(false)
  }
  // The counterpart: with no list open, the same click does pause.
  await video.click()
  await expect.poll(isPaused).toBe(true)
})

journey('the video stays visible when the phone is rotated', async ({ page, open }) => {
  // A video that fills the window would change its size.
  await page.addInitScript(() => {
    Object.defineProperty(Document.prototype, 'fullscreenEnabled', { value: false })
  })
  const upright = { width: 390, height: 844 }
  const sideways = { width: 844, height: 390 }
  await page.setViewportSize(upright)
  await open('/anime/101#watch')
  // Counts how many pixels of the video are out of sight, above or below, whichever is more. With
  // the header ending at 64 and the video's top at 40, 24 are covered; 0 means that it is entirely
  // visible.
  const hidden = () =>
    page.locator('video').evaluate((video) => {
      const { top, bottom } = video.getBoundingClientRect()
      const header = document.querySelector('header')?.getBoundingClientRect().bottom ?? 0
      return Math.round(Math.max(0, header - top, bottom - innerHeight))
    })
  // The button has to be enabled as well, so that the key pressed later has an effect.
  const begin = page.getByRole('button', { name: 'Начать просмотр', disabled: false })
  await begin.waitFor()
  await page.setViewportSize(sideways)
  await expect.poll(hidden, { message: 'turned before it plays' }).toBe(0)
  await page.setViewportSize(upright)
  await expect.poll(hidden).toBe(0)
  // A retried click would scroll the page.
  await begin.press('Enter')
  await page.getByRole('button', { name: 'Приостановить воспроизведение' }).waitFor()
  // The browser reports visibility with its next frames.
  await page.evaluate(
    () => new Promise((seen) => setTimeout(() => requestAnimationFrame(seen), 100)),
  )
  // Remembered in the upright position, to which the phone returns after full screen.
  const position = await page.evaluate(() => scrollY)
  const moved = () => page.evaluate((top) => Math.abs(scrollY - top), position)

  await page.keyboard.press('f')
  await page.locator('dialog:modal').waitFor()
  // Turned while the player covers the page, so the page gets its new layout unseen and has to be
  // right once the dialog is gone.
  await page.setViewportSize(sideways)
  await page.keyboard.press('f')
  await page.locator('dialog:modal').waitFor({ state: 'detached' })
  await expect.poll(hidden, { message: 'turned while it covered the page' }).toBe(0)
  await page.setViewportSize(upright)
  // After turning back, the page may be off by less than 20 pixels from where it was before full
  // screen.
  await expect.poll(moved).toBeLessThan(20)

  const video = await page.locator('video').boundingBox()
  await page.mouse.move(200, 700)
  // Scrolls the video's top to 20 pixels above the window: from 100 down the page it takes 120.
  // The header covers some more, which is why the next check expects over 20.
  await page.mouse.wheel(0, (video?.y ?? 0) + 20)
  await expect.poll(hidden).toBeGreaterThan(20)
  // The page records at once which posts were read.
  await page.keyboard.press('Shift')
  await page.setViewportSize(sideways)
  // Turning the phone brings the whole video back, even though part of it had been scrolled away.
  await expect.poll(hidden, { message: 'its top had gone out of sight' }).toBe(0)
})

journey('a phone in landscape has room for the dub’s name', async ({ page, open }) => {
  await page.setViewportSize({ width: 844, height: 390 })
  await open('/anime/101')
  const name = page.getByRole('button', { name: /^Озвучка/ }).locator('.truncate')
  await name.waitFor()
  // Text cut off by its box is wider than the box: 120 in 90 leaves 30 missing, and 0 means that
  // the name fits.
  const missing = () => name.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)
  await expect.poll(missing).toBe(0)
})

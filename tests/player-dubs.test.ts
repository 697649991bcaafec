/*
 * Changes the dub, the quality and the episode during playback and checks that the position and
 * the choice survive. The video element doesn't tell which sound it plays, so the first journey
 * collects the names of the requested sound files as evidence. Others hold, delay or rewrite
 * responses with routes, which puts a seek or a pause right in the middle of loading. A position
 * above a bound then proves that playback really went on.
 */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { pressControl, seek } from './support/actions/player-controls'
import { journey } from './support/journey'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
/**
 * Not rounded, so that small progress such as 0.3 seconds already counts as more than 0.
 */
const positionOf = (page: Page) =>
  page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime)

async function pick(page: Page, menu: RegExp, row: string): Promise<void> {
  await pressControl(page, menu)
  await page.getByRole('option', { name: row }).click()
}

async function pickQuality(page: Page, quality: string): Promise<void> {
  await pressControl(page, 'Настройки плеера')
  const row = page.getByRole('menuitem', { name: 'Качество' })
  // The group stays expanded for the next time.
  if ((await row.getAttribute('aria-expanded')) === 'false') await row.click()
  await page.getByRole('menuitemradio', { name: quality }).click()
  // The menu is still open after the choice and would be in the way of the next control.
  await page.keyboard.press('Escape')
}

journey(
  'a dub inside the video can be changed during playback, and the choice is remembered',
  async ({ page, open }) => {
    const audioTracks: string[] = []
    page.on('request', (request) => {
      // The first element of a match is the whole text, such as 'film-russian.m4s'. Other
      // addresses give no match, and the empty array leaves sound undefined.
      const [sound] = /film-(russian|original)\.m4s/.exec(request.url()) ?? []
      if (sound) audioTracks.push(sound)
    })
    await open('/anime/104')
    await button(page, 'Начать просмотр').click()
    await expect.poll(() => positionOf(page)).toBeGreaterThan(1)
    // A file may be requested several times; the set reduces that to which sounds were loaded at
    // all.
    expect(new Set(audioTracks)).toEqual(new Set(['film-russian.m4s']))
    const position = await positionOf(page)
    await pick(page, /^Озвучка: ZadLibria/, 'Японская')
    await button(page, 'Озвучка: Японская').waitFor()
    // Looks at the latest request, since the list still starts with those for the first dub.
    await expect.poll(() => audioTracks.at(-1)).toBe('film-original.m4s')
    // The change may not throw playback back behind the point where it was made.
    expect(await positionOf(page)).toBeGreaterThanOrEqual(position)

    // The list of dubs lacks those of the lowest quality; the chosen one plays all the same.
    audioTracks.length = 0
    await pickQuality(page, '240p')
    await expect.poll(() => audioTracks.at(-1)).toBe('film-original.m4s')

    // Emptied in place, because the listener keeps adding to this same array. Otherwise the name
    // left from the previous step would satisfy the check at once.
    audioTracks.length = 0
    await pick(page, /^Серия/, '9 серия')
    await expect.poll(() => audioTracks.at(-1)).toBe('film-original.m4s')
    await pressControl(page, 'Полный экран')
    await pick(page, /^Озвучка: Японская/, 'Радио «Полночь»')
    await page.getByRole('alert').getByText('В этой озвучке нет выбранной серии').waitFor()
    // While the question is open, the start button behind it can't be clicked or focused.
    await page.locator('.player-start[inert]').waitFor()
    await button(page, 'Выбрать показанное видео').click()
    await button(page, 'Серия: 1 серия').waitFor()
    // The video was playing before the question, and continues after the choice.
    await expect.poll(() => positionOf(page)).toBeGreaterThan(0)
  },
)

journey('seeking works while another dub is loading', async ({ page, open }) => {
  await open('/anime/104')
  await button(page, 'Начать просмотр').click()
  await expect.poll(() => positionOf(page)).toBeGreaterThan(1)
  // The player checks ten times a second for missing segments: a faster connection hides the bug.
  await page.route('**/media/*.m4s', async (route) => {
    // Each segment arrives 600 ms late, which leaves time to seek before the new sound is there.
    await new Promise((done) => setTimeout(done, 600))
    await route.fallback()
  })
  // Created before the choice, so that the request can't slip by. The seek follows once the
  // request is sent, while its answer is still delayed.
  const sound = page.waitForRequest('**/media/film-original.m4s')
  await pick(page, /^Озвучка: ZadLibria/, 'Японская')
  await sound
  await seek(page, 70)
  // Reaching 70 isn't enough: a player stuck at the target would fail here.
  await expect.poll(() => positionOf(page)).toBeGreaterThan(71)
})

journey('seeking works while another quality is loading', async ({ page, open }) => {
  await open('/anime/101')
  await button(page, 'Начать просмотр').click()
  await expect.poll(() => positionOf(page)).toBeGreaterThan(1)
  const releaseRequests = await holdRequests(page, '**/media/film-360.mp4')
  await pickQuality(page, '360p')
  // The canvas holds the last frame while the new quality loads, so its appearance marks the start
  // of the change.
  await page.locator('canvas:not([hidden])').waitFor()
  await seek(page, 50)
  await page.locator('dialog.player').focus()
  // Two steps forward and one back from 50 make 60. The keys have to count from the requested
  // position, as the video itself can't move yet.
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowLeft']) await page.keyboard.press(key)
  const slider = page.getByRole('slider', { name: 'Позиция воспроизведения' })
  expect(Number(await slider.inputValue())).toBe(60)
  releaseRequests()
  // After the release the video has to start from the last requested position, not from the one
  // where the quality was changed.
  await expect.poll(() => positionOf(page)).toBeGreaterThan(61)
})

journey('an episode without the selected dub asks for another one', async ({ page, open }) => {
  await open('/anime/104')
  await button(page, 'Начать просмотр').click()
  await pick(page, /^Озвучка: ZadLibria/, 'Японская')
  await button(page, 'Озвучка: Японская').waitFor()
  // Registered after the first episode has offered this dub, so the next episode's playlist is the
  // one to lack it. The m flag lets the expression remove each line that names the file, together
  // with its line break.
  await page.route('**/film.m3u8', async (route) => {
    const response = await route.fetch()
    const body = (await response.text()).replace(/^.*film-original.*\n/gm, '')
    await route.fulfill({ response, body })
  })
  await pick(page, /^Серия/, '2 серия')
  await page.getByText('Выбранная озвучка недоступна для этой серии.').waitFor()
  // Nothing plays: the menu that it refers to stays visible.
  await button(page, 'Воспроизвести').waitFor()
  await pick(page, /^Озвучка: Японская/, 'ZadLibria')
  // Choosing an available dub is enough to start the episode; nobody presses play.
  await expect.poll(() => positionOf(page)).toBeGreaterThan(0)
})

journey('another dub of the episode continues at the same position', async ({ page, open }) => {
  await open('/anime/101')
  await button(page, 'Начать просмотр').click()
  await seek(page, 40)
  await pick(page, /^Озвучка: Голос прибоя/, 'Оригинал, озвучка')
  await button(page, 'Озвучка: Оригинал').waitFor()
  await expect.poll(() => positionOf(page)).toBeGreaterThan(41)
  // The lower bound shows that playback goes on from 40, and this one that it didn't jump towards
  // the end.
  expect(await positionOf(page)).toBeLessThan(90)
})

journey(
  'a stalled video continues in a lower quality, and one paused while loading stays paused',
  async ({ page, open }) => {
    // The first quality never gets its file during the opening steps, so the position can grow
    // only after the change to 360p.
    const releaseRequests = await holdRequests(page, '**/media/film-720.mp4')
    await open('/anime/101')
    await pressControl(page, 'Воспроизвести')
    await pickQuality(page, '360p')
    await expect.poll(() => positionOf(page)).toBeGreaterThan(1)

    // The file is still held, so the pause falls into the loading.
    await pickQuality(page, '720p')
    await pressControl(page, 'Пауза')
    // The pause has to be registered before the release, otherwise the video could be ready first.
    await button(page, 'Воспроизвести').waitFor()
    releaseRequests()
    await page.locator('[data-player-quality-frame]').waitFor({ state: 'hidden' })
    const video = page.locator('video')
    expect(await video.getAttribute('src')).toBe('/media/film-720.mp4')
    // The new file has taken over by now, and its arrival must not start playback.
    expect(await video.evaluate(({ paused }: HTMLVideoElement) => paused)).toBe(true)
    expect(await positionOf(page)).toBeGreaterThan(1)
  },
)

journey('the main provider’s API returns the location of its files', async ({ page, open }) => {
  // The path is relative to the working directory, so the tests have to run from the project's
  // root.
  const video = readFileSync('site/media/film-360.mp4')
  // The three routes form a chain: this answer names the video, the next one gives the addresses
  // for that name, and the last serves the file. The identifier is a string, so its leading zeros
  // reach the next address.
  await page.route('**/anime/player/source?*', (route) =>
    route.fulfill({ json: { kind: 'cdnvideohub', video_id: '0042' } }),
  )
  await page.route('**/api/v1/player/sv/video/0042', (route) => {
    // The order of the names has to match the order of the variables on the left.
    const [mpegHighUrl, mpegLowUrl] = ['high', 'low'].map(
      (name) => `https://video.example/${name}.mp4`,
    )
    return route.fulfill({ json: { sources: { mpegLowUrl, mpegHighUrl, mpegTinyUrl: '' } } })
  })
  await page.route('https://video.example/*', (route) =>
    route.fulfill({ body: video, contentType: 'video/mp4' }),
  )
  await open('/anime/101')
  await button(page, 'Начать просмотр').click()
  await expect.poll(() => positionOf(page)).toBeGreaterThan(0)
  const address = () => page.locator('video').getAttribute('src')
  // The better file is loaded first, although the answer lists the lower one before it.
  expect(await address()).toBe('https://video.example/high.mp4')
  await pickQuality(page, '360p')
  await expect.poll(address).toBe('https://video.example/low.mp4')
})

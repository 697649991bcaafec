import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { pressControl, seek } from './support/actions/player-controls'
import { journey } from './support/journey'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
const placeOf = (page: Page) =>
  page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime)

async function pick(page: Page, menu: RegExp, row: string): Promise<void> {
  await pressControl(page, menu)
  await page.getByRole('option', { name: row }).click()
}

async function pickQuality(page: Page, quality: string): Promise<void> {
  await pressControl(page, 'Настройки плеера')
  const row = page.getByRole('menuitem', { name: 'Качество' })
  // It stays open for the next time.
  if ((await row.getAttribute('aria-expanded')) === 'false') await row.click()
  await page.getByRole('menuitemradio', { name: quality }).click()
  await page.keyboard.press('Escape')
}

journey(
  'a dub inside the video is changed while it plays, and kept from there on',
  async ({ page, open }) => {
    const sounds: string[] = []
    page.on('request', (request) => {
      const [sound] = /film-(russian|original)\.m4s/.exec(request.url()) ?? []
      if (sound) sounds.push(sound)
    })
    await open('/anime/104')
    await button(page, 'Начать просмотр').click()
    await expect.poll(() => placeOf(page)).toBeGreaterThan(1)
    expect(new Set(sounds)).toEqual(new Set(['film-russian.m4s']))
    const place = await placeOf(page)
    await pick(page, /^Озвучка: ZadLibria/, 'Японская')
    await button(page, 'Озвучка: Японская').waitFor()
    await expect.poll(() => sounds.at(-1)).toBe('film-original.m4s')
    expect(await placeOf(page)).toBeGreaterThanOrEqual(place)

    // The inventory doesn't know the dubs of the lowest quality; the viewer hears the chosen one all the same.
    sounds.length = 0
    await pickQuality(page, '240p')
    await expect.poll(() => sounds.at(-1)).toBe('film-original.m4s')

    sounds.length = 0
    await pick(page, /^Серия/, '9 серия')
    await expect.poll(() => sounds.at(-1)).toBe('film-original.m4s')
    await pressControl(page, 'Полный экран')
    await pick(page, /^Озвучка: Японская/, 'Радио «Полночь»')
    await page.getByRole('alert').getByText('В этой озвучке нет выбранной серии').waitFor()
    await page.locator('.player-start[inert]').waitFor()
    await button(page, 'Выбрать показанное видео').click()
    await button(page, 'Серия: 1 серия').waitFor()
    // The film was on before the question, and is again after the answer.
    await expect.poll(() => placeOf(page)).toBeGreaterThan(0)
  },
)

journey('a jump while another dub is still coming is followed', async ({ page, open }) => {
  await open('/anime/104')
  await button(page, 'Начать просмотр').click()
  await expect.poll(() => placeOf(page)).toBeGreaterThan(1)
  // The stream looks ten times a second for what it lacks: a line that answers sooner hides the fault.
  await page.route('**/media/*.m4s', async (route) => {
    await new Promise((done) => setTimeout(done, 600))
    await route.fallback()
  })
  const sound = page.waitForRequest('**/media/film-original.m4s')
  await pick(page, /^Озвучка: ZadLibria/, 'Японская')
  await sound
  await seek(page, 70)
  await expect.poll(() => placeOf(page)).toBeGreaterThan(71)
})

journey('seeks while another quality is loading are followed', async ({ page, open }) => {
  await open('/anime/101')
  await button(page, 'Начать просмотр').click()
  await expect.poll(() => placeOf(page)).toBeGreaterThan(1)
  const letArrive = await holdRequests(page, '**/media/film-360.mp4')
  await pickQuality(page, '360p')
  await page.locator('canvas:not([hidden])').waitFor()
  await seek(page, 50)
  await page.locator('dialog.player').focus()
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowLeft']) await page.keyboard.press(key)
  const slider = page.getByRole('slider', { name: 'Позиция воспроизведения' })
  expect(Number(await slider.inputValue())).toBe(60)
  letArrive()
  await expect.poll(() => placeOf(page)).toBeGreaterThan(61)
})

journey('an episode without the chosen dub waits for another choice', async ({ page, open }) => {
  await open('/anime/104')
  await button(page, 'Начать просмотр').click()
  await pick(page, /^Озвучка: ZadLibria/, 'Японская')
  await button(page, 'Озвучка: Японская').waitFor()
  await page.route('**/film.m3u8', async (route) => {
    const response = await route.fetch()
    const body = (await response.text()).replace(/^.*film-original.*\n/gm, '')
    await route.fulfill({ response, body })
  })
  await pick(page, /^Серия/, '2 серия')
  await page.getByText('Выбранная озвучка недоступна для этой серии.').waitFor()
  // Nothing plays: the menu that it speaks of stays in sight.
  await button(page, 'Воспроизвести').waitFor()
  await pick(page, /^Озвучка: Японская/, 'ZadLibria')
  await expect.poll(() => placeOf(page)).toBeGreaterThan(0)
})

journey('another dub of the episode goes on where the viewer is', async ({ page, open }) => {
  await open('/anime/101')
  await button(page, 'Начать просмотр').click()
  await seek(page, 40)
  await pick(page, /^Озвучка: Голос прибоя/, 'Оригинал, озвучка')
  await button(page, 'Озвучка: Оригинал').waitFor()
  await expect.poll(() => placeOf(page)).toBeGreaterThan(41)
  expect(await placeOf(page)).toBeLessThan(90)
})

journey(
  'a film that stalls goes on in a lower quality, and one that is paused while it loads stands',
  async ({ page, open }) => {
    const letThrough = await holdRequests(page, '**/media/film-720.mp4')
    await open('/anime/101')
    await pressControl(page, 'Воспроизвести')
    await pickQuality(page, '360p')
    await expect.poll(() => placeOf(page)).toBeGreaterThan(1)

    await pickQuality(page, '720p')
    await pressControl(page, 'Пауза')
    await button(page, 'Воспроизвести').waitFor()
    letThrough()
    await page.locator('[data-player-quality-frame]').waitFor({ state: 'hidden' })
    const video = page.locator('video')
    expect(await video.getAttribute('src')).toBe('/media/film-720.mp4')
    expect(await video.evaluate(({ paused }: HTMLVideoElement) => paused)).toBe(true)
    expect(await placeOf(page)).toBeGreaterThan(1)
  },
)

journey('the main provider says itself where its files are', async ({ page, open }) => {
  const film = readFileSync('site/media/film-360.mp4')
  await page.route('**/anime/player/source?*', (route) =>
    route.fulfill({ json: { kind: 'cdnvideohub', video_id: '0042' } }),
  )
  await page.route('**/api/v1/player/sv/video/0042', (route) => {
    const [mpegHighUrl, mpegLowUrl] = ['high', 'low'].map(
      (name) => `https://video.example/${name}.mp4`,
    )
    return route.fulfill({ json: { sources: { mpegLowUrl, mpegHighUrl, mpegTinyUrl: '' } } })
  })
  await page.route('https://video.example/*', (route) =>
    route.fulfill({ body: film, contentType: 'video/mp4' }),
  )
  await open('/anime/101')
  await button(page, 'Начать просмотр').click()
  await expect.poll(() => placeOf(page)).toBeGreaterThan(0)
  const address = () => page.locator('video').getAttribute('src')
  expect(await address()).toBe('https://video.example/high.mp4')
  await pickQuality(page, '360p')
  await expect.poll(address).toBe('https://video.example/low.mp4')
})

/*
 * Drives the video player in a real page through whole viewing sessions and checks playback by
 * reading the time of the video element. The cases share small locator helpers and mostly change
 * state through visible controls, then poll until the player catches up. Failures are staged with
 * site faults, intercepted routes, held requests or a controlled clock, which have to be in place
 * before the step that triggers them.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { pressControl, seek } from './support/actions/player-controls'
import { journey } from './support/journey'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
/**
 * Rounds to whole seconds, so a bound such as "greater than 48" is first met at 48.5, which reads
 * as 49.
 */
const positionOf = (page: Page) =>
  page.locator('video').evaluate((video: HTMLVideoElement) => Math.round(video.currentTime))

/** A position is saved for videos that have played, even briefly, and not for those that were only seeked. */
const isSaved = (page: Page) =>
  expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThan(0)

journey(
  'a viewer resumes an episode, and is rewarded for finishing it',
  async ({ page, open, signIn }) => {
    await signIn('mika')
    await open('/')
    const shelf = page.locator('main section').filter({ hasText: 'Продолжить просмотр' }).last()
    const card = shelf.getByRole('article').first()
    // The title is read before leaving the page. The card locator is lazy, so after the return to
    // the home page it finds the card again.
    const title = await card.getByRole('heading').innerText()
    await card.getByRole('link', { name: title }).first().click()
    // The page scrolls to the video itself and offers to resume.
    const start = button(page, 'Начать просмотр')
    await start.waitFor()
    const picture = await page.locator('.player-picture').boundingBox()
    // The box is measured from the top of the window, so a value from 0 up to 100 means that the
    // page has scrolled to the picture.
    expect(picture?.y).toBeGreaterThanOrEqual(0)
    expect(picture?.y).toBeLessThan(100)
    await start.click()
    await expect.poll(() => positionOf(page)).toBeGreaterThan(11)

    await seek(page, 50)
    await expect.poll(() => positionOf(page)).toBeGreaterThan(48)
    // Pausing first freezes the time. Otherwise the position read next would be outdated by the
    // time it is compared exactly after the return.
    await pressControl(page, 'Пауза')
    const position = await positionOf(page)
    await page.getByRole('link', { name: 'Vantik' }).first().click()
    await card.getByRole('link', { name: title }).first().click()
    await button(page, 'Воспроизвести').waitFor()
    await expect.poll(() => positionOf(page)).toBe(position)

    await open('/anime/121')
    await button(page, 'Начать просмотр').click()
    await button(page, 'Пауза').waitFor()
    await seek(page, 95)
    await page.locator('.reward-toast').waitFor()
  },
)

journey(
  'the position survives a change of source and a short absence',
  async ({ page, open, site, signIn }) => {
    await signIn('mika')
    await open('/anime/121')
    await button(page, 'Начать просмотр').click()
    // Playback has to begin before the seek, because a video that was only seeked gets no saved
    // position.
    await isSaved(page)
    await seek(page, 40)
    await button(page, 'Запасной').click()
    // Waits until the player of the second source is ready before switching back, so that two real
    // changes of source take place.
    await button(page, 'Начать просмотр').waitFor()
    await button(page, 'Основной').click()
    await expect.poll(() => positionOf(page)).toBeGreaterThanOrEqual(40)

    // Slows down the saving by 700 ms, so leaving and coming straight back can overtake the
    // request that stores position 60.
    site.faults.add({ method: 'PUT', path: /^\/me\/playback-positions\//, delay: 700 })
    await button(page, 'Воспроизвести').click()
    await seek(page, 60)
    await page.getByRole('link', { name: 'Vantik' }).first().click()
    await page.goBack()
    await expect.poll(() => positionOf(page)).toBeGreaterThanOrEqual(60)
    // A player with an outdated position would be refused here.
    const saved = page.waitForResponse((response) => response.request().method() === 'PUT')
    await button(page, 'Воспроизвести').click()
    await seek(page, 80)
    // The wait for the PUT was started before playback resumed, so a quick response can't be
    // missed.
    expect((await saved).status()).toBe(200)
  },
)

journey(
  'an opening can be skipped, and the next episode starts automatically',
  async ({ page, open }) => {
    await open('/anime/101')
    await button(page, 'Начать просмотр').click()
    await button(page, 'Пропустить опенинг').click()
    await expect.poll(() => positionOf(page)).toBeGreaterThanOrEqual(10)
    // The button is gone, but the player still has the keyboard focus.
    await page.keyboard.press('Space')
    await button(page, 'Воспроизвести').waitFor()
    await page.keyboard.press('Space')
    await seek(page, 99)
    await page.getByText('Следующая серия через').waitFor()
    await button(page, 'Серия: 2 серия').waitFor()
    await button(page, 'Пауза').waitFor()
    await expect.poll(() => positionOf(page)).toBeGreaterThan(0)
  },
)

journey(
  'if the main source has no video, the other one is used',
  async ({ page, open, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    const fault = { status: 503, code: 'VIDEO_SERVICE_UNAVAILABLE' } as const
    // Answers only the requests that name this provider, with an empty list of translations. It
    // has to be registered before the page opens and asks for them.
    await page.route('**/anime/player?*provider=cdnvideohub*', (route) =>
      route.fulfill({ json: { translations: [] } }),
    )
    await open('/anime/101')
    await expect.poll(() => button(page, 'Запасной').getAttribute('aria-pressed')).toBe('true')
    await button(page, 'Начать просмотр').click()
    await button(page, 'Пауза').waitFor()

    // An episode that fails to load shows an error and a retry button.
    const removeFault = site.faults.add({ path: '/anime/player/source', ...fault })
    // The fault stays active until removed, so the newly chosen episode can't get its source.
    await pressControl(page, /^Серия/)
    await page.getByRole('option', { name: '3 серия' }).click()
    await page.getByRole('alert').getByText('Не удалось загрузить видео').waitFor()
    // Has to come before the retry, which would otherwise run into the same 503.
    removeFault()
    await button(page, 'Повторить').click()
    await button(page, 'Пауза').waitFor()
  },
)

journey(
  'a source that doesn’t respond shows an error, and can be retried or changed',
  async ({ page, open, expectedErrors }) => {
    expectedErrors.push(/Player media error/)
    const releaseRequests = await holdRequests(page, '**/media/film-720.mp4')
    // Installed before the page loads, so that the player's timers run on the controlled clock and
    // twelve seconds can pass without real waiting.
    await page.clock.install()
    await open('/anime/101')
    await button(page, 'Начать просмотр').waitFor()
    await page.clock.runFor(12_000)
    await page.getByRole('alert').getByText('Не удалось воспроизвести видео').waitFor()
    await button(page, 'Выбрать запасной').waitFor()
    // Lets the held media requests go before the retry, so that the video can load this time.
    releaseRequests()
    await button(page, 'Повторить').click()
    await isSaved(page)
  },
)

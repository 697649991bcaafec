import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import type { installCastDevice } from '../site/external-services/google-cast'
import { pressControl } from './support/actions/player-controls'
import { videoState } from './support/actions/video-state'
import { journey } from './support/journey'

type CastReceiver = ReturnType<typeof installCastDevice>

const castScript = '**/cast/sender.js*'
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })

journey(
  'an episode is cast to a device, continues with the next one, and returns to the browser',
  async ({ page, open, expectedErrors }) => {
    expectedErrors.push(/Failed to load resource|Google Cast initialization failed/)
    // Only the first request for the script is aborted, so the retry below can load it.
    await page.route(castScript, (route) => route.abort(), { times: 1 })
    await open('/anime/101')
    await button(page, 'Начать просмотр').click()
    // The failed control doubles as the retry: this press loads the script again, and the next one
    // starts casting.
    await pressControl(page, 'Не удалось загрузить Google Cast. Нажмите, чтобы повторить')
    await pressControl(page, 'Смотреть на телевизоре')
    const status = page.getByRole('status').getByText('Просмотр на телевизоре')
    await status.waitFor()
    expect(await videoState(page)).toMatchObject({ paused: true })

    await button(page, /^Серия/).click()
    await page.getByRole('option', { name: '2 серия' }).click()
    // Another episode has to be loaded on the device, so the connecting text comes back before the
    // status does.
    await page.getByText('Подключение видео к телевизору…').waitFor()
    await status.waitFor()
    await button(page, 'Пауза').waitFor()
    const position = page.getByRole('slider', { name: 'Позиция воспроизведения' })
    await position.fill('60')
    // The value is in seconds, and 60 of 100 reads as "01:00 из 01:40". The pattern allows for up
    // to nine seconds of playback before the check.
    await expect.poll(() => position.getAttribute('aria-valuetext')).toMatch(/^01:0\d из 01:40$/)

    await button(page, 'Вернуть просмотр на это устройство').click()
    await button(page, 'Смотреть на телевизоре').waitFor()
    // The browser must continue from the position on the device, not from where its own video was
    // paused.
    await expect
      .poll(() => videoState(page))
      .toEqual({ time: expect.toSatisfy(inSeventh), paused: false })
  },
)

journey('a second phone can take over the cast device', async ({ page, open }) => {
  await open('/anime/101')
  await button(page, 'Начать просмотр').click()
  await pressControl(page, 'Смотреть на телевизоре')
  await button(page, 'Вернуть просмотр на это устройство').waitFor()
  await page.getByRole('status').getByText('Просмотр на телевизоре').waitFor()
  // A handle refers to the live object in the page. Its methods would be lost if the object were
  // returned as a value.
  const castReceiver = await page.evaluateHandle(
    () => (window as unknown as { castReceiver: CastReceiver }).castReceiver,
  )
  await castReceiver.evaluate(({ takeOver }) => takeOver())
  await page.getByText('Телевизор занят другим устройством').waitFor()
  await button(page, 'Смотреть на телевизоре').waitFor()
  expect(await videoState(page)).toMatchObject({ paused: true })
  // The device goes on playing for the other phone, while the video on this page stays paused.
  expect(await castReceiver.evaluate(({ session }) => session.media?.playerState)).toBe('PLAYING')
})

/**
 * The seventh ten seconds, from 60 up to but not including 70. The first journey can use this
 * constant although it stands lower, because its callback runs after the module has been
 * evaluated.
 */
const inSeventh = (time: number) => time >= 60 && time < 70

journey('a browser with AirPlay uses its own device picker', async ({ page, open }) => {
  let castRequests = 0
  await page.route(castScript, (route) => {
    castRequests += 1
    return route.continue()
  })
  // Runs before the page's own scripts, so the player finds the picker when it looks for it.
  await page.addInitScript(() => {
    Object.assign(HTMLVideoElement.prototype, {
      // Acts as if the user had picked a device at once: it sets the wireless flag first and then
      // fires the event, so a listener already reads the new state.
      webkitShowPlaybackTargetPicker(this: HTMLVideoElement) {
        Object.assign(this, { webkitCurrentPlaybackTargetIsWireless: true })
        this.dispatchEvent(new Event('webkitcurrentplaybacktargetiswirelesschanged'))
      },
    })
  })
  await open('/anime/101')
  await button(page, 'Смотреть на телевизоре').click()
  const back = button(page, 'Вернуть просмотр на это устройство')
  await expect.poll(() => back.getAttribute('aria-pressed')).toBe('true')
  // With a picker of the browser's own, the Cast script isn't even requested.
  expect(castRequests).toBe(0)
})

/*
 * Exercises the video player with an Android shell placed around the browser context: casting, the
 * move to the next episode and a shared watch room, in each case with the app sent to the
 * background and brought back. The tests steer the shell by emitting cast states and switching the
 * foreground, then read the video element to see what playback did. Playback has to hold still in
 * the background, whatever the cast device, the episode timer or the other viewer does meanwhile.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { pressControl, seek } from './support/actions/player-controls'
import { videoState } from './support/actions/video-state'
import { journey } from './support/journey'
import { AndroidShell } from './support/native/android-shell'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })

const appJourney = journey.extend<{ shell: AndroidShell }>({
  // The route and the expected error are registered before the shell goes around the context, so a
  // request for updates made by a page gets a 404 and doesn't fail the test.
  shell: async ({ context, expectedErrors }, use) => {
    // No updates are published for this app.
    await context.route('https://vantik.example/**', (route) =>
      route.fulfill({ status: 404, headers: { 'Access-Control-Allow-Origin': '*' } }),
    )
    expectedErrors.push(/status of 404.* https:\/\/vantik\.example/)
    await use(await AndroidShell.around(context))
  },
})

/** Pending playback commands have arrived, and nothing has started playing. */
async function expectPaused(page: Page): Promise<void> {
  // Compares two readings 700 ms apart. Normal playback would advance by about 0.7 s, well over
  // the limit of 0.2, while a small correction of the position still counts as paused.
  const plays = await page.locator('video').evaluate(async (video: HTMLVideoElement) => {
    const { currentTime } = video
    await new Promise((done) => setTimeout(done, 700))
    return video.currentTime - currentTime > 0.2
  })
  expect(plays).toBe(false)
}

appJourney(
  'playback returns to the app when the cast device disappears, but not while the app is in the background',
  async ({ shell, page, open }) => {
    const { castDevice } = shell
    await open('/anime/101')
    await button(page, 'Начать просмотр').click()
    await pressControl(page, 'Смотреть на телевизоре')
    await page.getByRole('dialog', { name: 'Просмотр на телевизоре' }).waitFor()
    castDevice.pick()
    await expect.poll(() => castDevice.loaded?.url).toMatch(/film/)
    await shell.emit(page, 'state', castDevice.report({}))
    const cover = page.getByRole('status').getByText('Просмотр на телевизоре')
    await cover.waitFor()

    await shell.setForeground(page, false)
    castDevice.isGone = true
    // The last report carries both the lost connection and the position, 42, which the local video
    // has to take over.
    await shell.emit(page, 'state', castDevice.report({ position: 42, connected: false }))
    await cover.waitFor({ state: 'detached' })
    await expectPaused(page)
    await shell.setForeground(page, true)
    // The exact match shows that the video took the reported 42 and hasn't moved since.
    expect(await videoState(page)).toEqual({ time: 42, paused: true })
    await page.getByText('Нажмите «Воспроизвести», чтобы продолжить').waitFor()
    await pressControl(page, 'Воспроизвести')
    await expect.poll(() => videoState(page)).toMatchObject({ paused: false })
  },
)

appJourney(
  'the next episode waits until the user returns to the app',
  async ({ shell, page, open }) => {
    await open('/anime/101')
    await button(page, 'Начать просмотр').click()
    await seek(page, 99)
    await page.getByText('Следующая серия через').waitFor()
    await shell.setForeground(page, false)
    await button(page, 'Серия: 2 серия').waitFor()
    // A readyState above 2 means there is enough data to play on, so the pause checked next can't
    // be put down to loading.
    await page.waitForFunction(() => (document.querySelector('video')?.readyState ?? 0) > 2)
    await expectPaused(page)
    await shell.setForeground(page, true)
    await button(page, 'Воспроизвести').waitFor()
  },
)

appJourney(
  'a watch room is silent in the background, and in sync when the user returns',
  async ({ shell, page, signIn, open, openAs }) => {
    await signIn('mika')
    const host = await openAs('nika')
    await host.goto('/anime/101')
    await button(host, 'Смотреть вместе').click()
    await host.waitForURL(/watchRoom=/)
    await open(new URL(host.url()).pathname + new URL(host.url()).search)
    await button(host, 'Начать просмотр').click()
    await expect.poll(() => videoState(page)).toMatchObject({ paused: false })

    await shell.setForeground(page, false)
    await pressControl(host, 'Пауза')
    await expect.poll(() => videoState(host)).toMatchObject({ paused: true })
    await seek(host, 50)
    await pressControl(host, 'Воспроизвести')
    // The host has to be playing past 51 first; otherwise a silent page here would prove nothing.
    await expect.poll(async () => (await videoState(host)).time).toBeGreaterThan(51)
    await expectPaused(page)
    expect(await videoState(page)).toMatchObject({ paused: true })

    await shell.setForeground(page, true)
    // Polled, since catching up takes time. Positions of 53 and 51.5 are 1.5 apart and pass; 53
    // and 50 don't.
    await expect
      .poll(async () => {
        const [here, there] = await Promise.all([videoState(page), videoState(host)])
        return { here: !here.paused, there: !there.paused, apart: Math.abs(here.time - there.time) }
      })
      .toEqual({ here: true, there: true, apart: expect.toSatisfy((apart) => apart < 2) })
  },
)

/*
 * Drives the web client in a browser while a simulated Android shell plays the native side, and
 * checks how the two work together: web bundle updates, the back button, offline start, links that
 * open the app, and casting. Tests act on the page through Playwright and on the shell by emitting
 * events or changing its state, then read the outcome from the page or from what the shell
 * recorded. The fixtures share one map of published files, which both the page's update requests
 * and the shell look up. Native effects arrive asynchronously, so most are polled for, and an "it
 * did not happen" check generally follows a wait for something that did.
 */
import { createPrivateKey, createPublicKey, type KeyObject } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import type { BrowserContext, Route } from 'playwright-core'
import { expect } from 'vitest'
import { pressControl } from './support/actions/player-controls'
import { videoState } from './support/actions/video-state'
import { installGameBot, reachUpgrade } from './support/game/game-bot'
import { gameFrame } from './support/game/game-host'
import { journey, openPage } from './support/journey'
import { AndroidShell } from './support/native/android-shell'
import { describeBundle, signManifest } from './support/native/publish-update'

const updates = 'https://vantik.example'
const pathOf = (url: string) => new URL(url).pathname

interface AppJourney {
  /** Files on the app's update server, by path; anything else is a 404. */
  files: Map<string, object>
  shell: AndroidShell
}

/**
 * A test that asks only for `shell` still gets `files`, because one fixture depends on the other.
 * The route to the update server is therefore in place before the shell is built.
 */
const appJourney = journey.extend<AppJourney>({
  files: async ({ context, expectedErrors }, use) => {
    expectedErrors.push(/status of 404.* https:\/\/vantik\.example/)
    const files = new Map<string, object>()
    await context.route(`${updates}/**`, (route) => {
      // The map is read on each request, so a `files.set` in the middle of a test takes effect at
      // the next request without a new route. Only the pathname is the key; a query string is
      // ignored.
      const file = files.get(pathOf(route.request().url()))
      // The page has a different origin from the update server. The header goes on the 404 too, so
      // that the page sees a status there and not a failed cross-origin request.
      const headers = { 'Access-Control-Allow-Origin': '*' }
      return route.fulfill(file ? { json: file, headers } : { status: 404, headers })
    })
    await use(files)
  },
  // The shell reads the same entries as raw bytes, while the route sends them as JSON. The cast is
  // not checked at run time: a path the shell downloads must hold a `Buffer` or another
  // `Uint8Array`.
  shell: async ({ context, files }, use) =>
    use(
      await AndroidShell.around(context, (url) => files.get(pathOf(url)) as Uint8Array | undefined),
    ),
})

/** The private half of the update key isn't available: the app gets its script with a test key. */
async function replaceUpdateKey(context: BrowserContext, key: KeyObject): Promise<void> {
  const trusted = createPublicKey(key).export({ type: 'spki', format: 'pem' }).toString()
  // A key inside a script may have its line breaks written as a backslash and an "n" or as real
  // newlines, so both forms match. Without the global flag, only the first key in each script is
  // replaced.
  const builtInVersion =
    /-----BEGIN PUBLIC KEY-----(\\n|\n)[\w+/=\\\n]+-----END PUBLIC KEY-----(\\n|\n)/
  // This must be called before the page is opened, since a script that has already loaded keeps
  // its built-in key.
  await context.route('**/assets/*.js', async (route) => {
    const response = await route.fetch()
    const script = await response.text()
    // `JSON.stringify` turns each line break of the PEM into a backslash and an "n", and `slice(1,
    // -1)` drops the surrounding quotes, so the text fits inside the string literal already in the
    // script. A script without a key passes through unchanged.
    const body = script.replace(builtInVersion, () => JSON.stringify(trusted).slice(1, -1))
    await route.fulfill({ response, body })
  })
}

appJourney(
  'a signed web bundle starts next time, and one that fails is not tried again',
  async ({ context, expectedErrors, files, shell, page, open }) => {
    expectedErrors.push(/Mobile update was not installed/)
    const key = createPrivateKey(
      await readFile(new URL('./support/native/update-key.pem', import.meta.url)),
    )
    await replaceUpdateKey(context, key)
    const { device, record } = shell
    const archive = Buffer.from('a newer client')
    const manifest = describeBundle(archive, record, key)
    const { bundleId, sequence } = manifest
    const archivePath = `/mobile-updates/bundles/${bundleId}.zip`
    // Signs the same bundle again under another sequence number. The number is covered by the
    // signature, so it can't be changed in a manifest that is already signed.
    const publish = (publication: number) =>
      files.set(
        `/mobile-updates/channels/android/${record.runtime}/stable.json`,
        signManifest({ ...manifest, sequence: publication }, key),
      )
    // Joining the entries flattens keys and values into one comma-separated string. If `sequence`
    // were 7, the later search for `:stable,8` would match a key ending in `:stable` whose value
    // starts with 8.
    const lastAccepted = () => page.evaluate(() => Object.entries(localStorage).join())

    await open('/terms')
    await expect.poll(() => device.commands).toEqual(['ready'])

    publish(sequence)
    // The manifest is validly signed, but these bytes are not the ones it describes, so the update
    // gets as far as the checksum and fails there.
    files.set(archivePath, Buffer.from('somebody else’s client'))
    // Listening starts before the reload, because a warning logged during it would otherwise be
    // missed.
    const warning = page.waitForEvent('console', (message) => message.type() === 'warning')
    await page.reload()
    expect((await warning).text()).toBe('Mobile update was not installed: Checksum mismatch.')
    expect(device.next).toBeNull()

    // The sequence number stays the same and only the archive is corrected: a failed download must
    // not use up the publication.
    files.set(archivePath, archive)
    await page.reload()
    await expect.poll(() => device.next).toBe(bundleId)

    device.restart()
    device.rollBack()
    // The bundle that was rolled back is offered again under a higher number. Waiting until that
    // number is stored proves that the check has run; without this, `next: null` would also pass
    // before the app had looked at all.
    publish(sequence + 1)
    await page.reload()
    await expect.poll(lastAccepted).toContain(`:stable,${sequence + 1}`)
    expect(device).toMatchObject({ current: null, next: null })
  },
)

appJourney(
  'the back button closes dialogs, leaves full screen, goes back, and finally leaves the app',
  async ({ shell, page, open }) => {
    const pressBack = (canGoBack: boolean) => shell.emit(page, 'backButton', { canGoBack })
    // Starting on another page gives the history an entry for the later press to return to.
    await open('/terms')
    await page.getByRole('link', { name: 'Vantik' }).first().click()
    await page.waitForURL('/')

    await page.getByRole('button', { name: 'Разделы' }).click()
    await page.getByRole('menu').waitFor()
    await pressBack(true)
    await page.getByRole('menu').waitFor({ state: 'detached' })

    await page.evaluate(() => document.documentElement.requestFullscreen())
    await expect.poll(() => shell.statusBarVisible).toBe(false)
    await pressBack(true)
    await expect.poll(() => shell.statusBarVisible).toBe(true)
    // The press that left full screen must not also have navigated.
    expect(pathOf(page.url())).toBe('/')

    await pressBack(true)
    await page.waitForURL('/terms')
    expect(shell.minimized).toBe(false)
    await pressBack(false)
    await expect.poll(() => shell.minimized).toBe(true)

    // Playback pauses in the background.
    const isPaused = async () => (await videoState(page)).paused
    // A video without a source counts as playing as soon as `play()` is called, but its promise
    // stays pending and is rejected by the pause, hence the `catch`. The promise isn't returned,
    // or `evaluate` would wait for it.
    await page.evaluate(() => {
      const element = document.body.appendChild(document.createElement('video'))
      element.play().catch(() => {})
    })
    expect(await isPaused()).toBe(false)
    await shell.emit(page, 'appStateChange', { isActive: false })
    await expect.poll(isPaused).toBe(true)
  },
)

appJourney(
  'in the app’s game, the back button closes the settings and pauses a run, but never skips an upgrade',
  async ({ shell, site, page, open }) => {
    await shell.serveFiles(site.origin)
    await installGameBot(page)
    await open('/games')
    await page.getByRole('link', { name: /Hollow Reaver/ }).click()
    const game = await gameFrame(page)
    const pressBack = async () => {
      // The game's clock only advances when the bot moves it.
      await game.evaluate(() => window.gameBot.frame())
      // The game's earlier messages arrive before one that the page sends to itself.
      await page.evaluate(
        () =>
          new Promise<void>((messages) => {
            // The game's messages reach the same listener, so only one whose source is this window
            // ends the wait.
            addEventListener('message', ({ source }) => source === window && messages())
            postMessage(null, '*')
          }),
      )
      await shell.emit(page, 'backButton', { canGoBack: true })
    }
    await game.waitForSelector('#start:enabled')
    await game.click('#settingsButton')
    await pressBack()
    await game.waitForSelector('#settingsPanel', { state: 'hidden' })

    await game.click('#start')
    await reachUpgrade(game)
    for (let count = 0; count < 3; count++) await pressBack()
    // A press outside the game doesn't change that.
    await page.getByRole('heading', { name: 'Hollow Reaver' }).click()
    await pressBack()
    // The choices can still be clicked, which shows that none of the four presses dismissed them.
    await game.click('#upgradeChoices > *')
    await pressBack()
    await game.waitForSelector('#pausePanel')
    // The first press after the upgrade only pauses. The next one, with the pause panel open,
    // leaves the game.
    expect(pathOf(page.url())).toBe('/games/hollow-reaver')
    await pressBack()
    await page.waitForURL('/games')
  },
)

appJourney(
  'the back button leaves a story, and leaves the app from a dialog that can’t be dismissed',
  async ({ expectedErrors, shell, signIn, site, page, open }) => {
    expectedErrors.push(/status of 500/)
    const pressBack = (canGoBack = true) => shell.emit(page, 'backButton', { canGoBack })
    await signIn('mika')
    await page.setViewportSize({ width: 390, height: 844 })
    await open('/terms')
    // Two pages are opened so that each press has its own destination: the story returns to the
    // profile, and the profile to the first page. A leftover history entry from the story would
    // break the second step.
    await open('/user/mika')
    await page.getByRole('link', { name: /год в аниме/ }).click()
    await page.getByRole('button', { name: 'Следующая история' }).waitFor()
    await pressBack()
    await page.waitForURL('/user/mika')
    await pressBack()
    await page.waitForURL('/terms')

    site.faults.add({ path: '/users/me', status: 500, times: 9 })
    await open('/')
    await page.getByRole('dialog', { name: 'Не удалось войти' }).waitFor()
    await pressBack(false)
    await expect.poll(() => shell.minimized).toBe(true)
  },
)

appJourney(
  'the app starts offline, and loads all data once it is online',
  async ({ context, expectedErrors, shell, site, page, open }) => {
    expectedErrors.push(/net::ERR|Mobile update was not installed/)
    await shell.serveFiles(site.origin)
    await shell.startOffline(page)
    const noNetwork = (route: Route) => route.abort('internetdisconnected')
    // Playwright tries the newest matching route first, so this one hides the fixture's route
    // until it is removed. `unroute` needs the same function, which is why it has a name.
    await context.route(`${updates}/**`, noNetwork)
    await open('/trending')
    const failures = page.getByText(/^Не удалось/)
    await page.getByRole('main').getByText('Не удалось').first().waitFor()
    await page.getByText('Не удалось проверить обновления').waitFor()

    await context.unroute(`${updates}/**`, noNetwork)
    await shell.comeOnline(page)
    await page.getByRole('main').getByRole('link').first().waitFor()
    // The locator is evaluated anew on each poll and covers the whole page, so both the content's
    // failures and the update notice must disappear.
    await expect.poll(() => failures.count()).toBe(0)
  },
)

appJourney(
  'a newer APK is offered, and a failed check can be repeated',
  async ({ files, shell, page, open }) => {
    const notice = page.getByRole('complementary', { name: 'Обновление приложения' })
    const { appId, versionCode } = shell.installation
    const release = { appId, versionCode: versionCode + 1, versionName: '1.2', channel: 'direct' }
    // Only the version name differs from the release published below, and it is enough to make the
    // check fail.
    files.set('/downloads/android/direct.json', { ...release, versionName: '1.02' })

    await open('/terms')
    await notice.getByText('Не удалось проверить обновления').waitFor()
    files.set('/downloads/android/direct.json', release)
    await notice.getByRole('button', { name: 'Повторить' }).click()
    await notice.getByText('Доступна Vantik 1.2').waitFor()

    await notice.getByRole('button', { name: 'Скачать APK' }).click()
    await expect.poll(() => shell.opened).toEqual([`${updates}/downloads/Vantik.apk`])
    await notice.getByRole('button', { name: 'Позже' }).click()
    await notice.waitFor({ state: 'detached' })
  },
)

appJourney(
  'a sign-in through Google returns to the app once',
  async ({ context, shell, page, open }) => {
    await open('/login?redirect=%2Fterms')
    await page.getByRole('button', { name: 'Войти через Google' }).click()
    await expect.poll(() => shell.opened).toHaveLength(1)
    // Following the redirect would lose the link back to the app, which is read from the
    // `location` header.
    const choice = await context.request.get(`${shell.opened[0]}/choose?person=mika`, {
      maxRedirects: 0,
    })
    const url = choice.headers()['location'] ?? ''
    shell.launchUrl = url
    await shell.emit(page, 'appUrlOpen', { url })
    await page.waitForURL('/terms')

    // The shell still reports the link that launched it, but its code has been used.
    const visited: string[] = []
    // Listening starts after the sign-in has finished, so only a second use of the link could add
    // the callback path.
    page.on('framenavigated', (frame) => visited.push(pathOf(frame.url())))
    await page.reload()
    // The first press may be handled before the launch link would be.
    for (const _press of [1, 2]) {
      // Reset for each press, or the second poll would pass on the result of the first.
      shell.minimized = false
      await shell.emit(page, 'backButton', { canGoBack: false })
      await expect.poll(() => shell.minimized).toBe(true)
    }
    expect(visited).not.toContain('/auth/callback')
  },
)

appJourney('a cancelled sign-in is reported once', async ({ context, shell, page, open }) => {
  await open('/login')
  await page.getByRole('button', { name: 'Войти через Google' }).click()
  await expect.poll(() => shell.opened).toHaveLength(1)

  // Android has killed the app, and restarts it with the link.
  await page.close()
  // No `appUrlOpen` event is emitted for this start, so the launch link is the page's only source
  // for the error.
  shell.launchUrl = 'com.korvalint.vantik://auth/callback?error=auth_failed'
  const restartedPage = await context.newPage()
  await openPage(restartedPage, '/terms')
  const notice = 'Вход через Google не завершён. Попробуйте снова.'
  await restartedPage.getByText(notice).waitFor()
  await restartedPage.waitForURL('/login?error=auth_failed')
  await restartedPage.close()

  const thirdLife = await context.newPage()
  await openPage(thirdLife, '/terms')
  // The launch link is still the one already reported, so its notice must not return. The emitted
  // link repeats the `error` parameter; it gets the general message and doesn't leave the current
  // page.
  await shell.emit(thirdLife, 'appUrlOpen', { url: `${shell.launchUrl}&error=auth_failed` })
  await thirdLife.getByText('Произошла ошибка. Попробуйте ещё раз.').waitFor()
  expect(await thirdLife.getByText(notice).count()).toBe(0)
  expect(pathOf(thirdLife.url())).toBe('/terms')
})

appJourney(
  'a cast device is selected in the app, and playback returns from it',
  async ({ shell, page, open }) => {
    const { castDevice } = shell
    const button = (name: string) => page.getByRole('button', { name })
    const isPaused = async () => (await videoState(page)).paused
    await open('/anime/101')
    await button('Начать просмотр').click()
    await pressControl(page, 'Смотреть на телевизоре')
    const dialog = page.getByRole('dialog', { name: 'Просмотр на телевизоре' })
    // The check after the dialog closes shows that neither this key nor cancelling paused the
    // video.
    await dialog.press('k')
    await dialog.getByRole('button', { name: 'Отмена' }).click()
    await dialog.waitFor({ state: 'detached' })
    expect(await isPaused()).toBe(false)
    expect(await page.locator('[data-sonner-toast]').count()).toBe(0)

    await pressControl(page, 'Смотреть на телевизоре')
    await dialog.waitFor()
    castDevice.pick()
    await expect.poll(() => castDevice.loaded?.url).toMatch(/^http.*film-720\.mp4$/)
    expect(await isPaused()).toBe(true)
    await shell.emit(page, 'state', castDevice.report({}))
    await page.getByRole('status').getByText('Просмотр на телевизоре').waitFor()
    // The position arrives in the same report as the disconnection, and the local video must
    // resume from it, at 42, and not from where it was paused.
    await shell.emit(page, 'state', castDevice.report({ position: 42, connected: false }))
    await expect.poll(isPaused).toBe(false)
    expect((await videoState(page)).time).toBe(42)
  },
)

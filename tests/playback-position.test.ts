/*
 * Follows a playback position through saving, loading and restoring, while requests are refused,
 * answers get lost, tabs compete or the user changes. The journeys move the video with seek, wait
 * for the server's answer where a save matters, and then compare what videoState reads from the
 * page. A second page in the same context shares the login and plays the part of another tab, and
 * setTabVisible imitates leaving a tab and coming back. Waiters for responses are created before
 * the action that causes the request, since they don't see earlier responses.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { pressControl, seek } from './support/actions/player-controls'
import { setTabVisible } from './support/actions/tab-visibility'
import { videoState } from './support/actions/video-state'
import { journey, openPage } from './support/journey'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
/**
 * Resolves on the first successful PUT to a positions address. A refused one is passed over, so
 * after a 401 this waits for the repeated request.
 */
const waitForSave = (page: Page) =>
  page.waitForResponse(
    (response) =>
      response.request().method() === 'PUT' && response.ok() && /positions/.test(response.url()),
  )

/**
 * The option's name is matched as a substring and has to fit a single row: in a list that also
 * held '13 серия', '3 серия' would fit two and the click would fail.
 */
async function pickFrom(page: Page, menu: RegExp, name: string): Promise<void> {
  await pressControl(page, menu)
  await page.getByRole('option', { name }).click()
}

journey(
  'one refused request loses neither the playback position nor the watch time',
  async ({ page, open, site, signIn, expectedErrors }) => {
    expectedErrors.push(/status of 401/)
    await signIn('mika')
    await open('/anime/121')
    await button(page, 'Начать просмотр').click()
    await expect.poll(() => videoState(page)).toMatchObject({ paused: false })
    // Both faults share this answer. With times at 1 the first request is refused and its repeat
    // gets through; as const keeps the literal types when the object is spread.
    const refusal = { status: 401, code: 'UNAUTHORIZED', times: 1 } as const
    const reports = /^\/me\/watch-progress$/
    site.faults.add({ method: 'PUT', path: /^\/me\/playback-positions\//, ...refusal })
    site.faults.add({ path: reports, ...refusal })
    // Checking ok() skips the refused report, so this proves that the watch time arrived on a
    // later attempt.
    const counted = page.waitForResponse(
      (response) => response.ok() && /watch-progress/.test(response.url()),
    )
    const saved = waitForSave(page)
    await seek(page, 40)
    await counted
    await saved
    // Moves well past the save awaited above. A page that comes back near 40 has lost the later
    // position.
    await seek(page, 60)
    await pressControl(page, 'Пауза')
    // Read after the pause, when the time stands still, so that it can be compared exactly after
    // the reload.
    const { time } = await videoState(page)
    // The refusals were overcome without telling the user.
    expect(await page.locator('[data-sonner-toast]').count()).toBe(0)
    await open('/anime/121')
    await expect.poll(() => videoState(page)).toEqual({ time, paused: true })
  },
)

journey(
  'a position from another tab is continued in the first one',
  async ({ page, context, open, signIn, expectedErrors }) => {
    expectedErrors.push(/409.*playback-positions/)
    await signIn('mika')
    await open('/anime/101')
    await button(page, 'Начать просмотр').click()
    await seek(page, 40)
    await pressControl(page, 'Пауза')
    // Hidden before the other tab changes the position, so the first tab finds out on its return.
    await setTabVisible(page, false)

    const other = await context.newPage()
    await openPage(other, '/anime/101')
    await pickFrom(other, /^Серия/, '3 серия')
    await seek(other, 70)
    await pressControl(other, 'Пауза')
    const { time } = await videoState(other)

    // The message may disappear before the video has loaded.
    const told = page.getByText('Продолжаем с места').waitFor()
    await setTabVisible(page, true)
    await told
    await button(page, 'Серия: 3 серия').waitFor()
    // The first tab takes over the exact time of the other one but doesn't start playing by
    // itself.
    await expect.poll(() => videoState(page)).toEqual({ time, paused: true })
    await button(page, 'Начать просмотр').click()
    // A position that was only seeked to isn't saved.
    await expect.poll(async () => (await videoState(page)).time).toBeGreaterThan(time)
    let saved = waitForSave(page)
    await seek(page, 90)
    await saved

    // The other device notices when its user is already watching: it shows the conflict, and saves again as soon as
    // playback continues.
    const releaseRequests = await holdRequests(other, '**/me/playback-positions/101')
    // Hiding and showing the tab makes it ask for the positions again.
    await setTabVisible(other, false)
    await setTabVisible(other, true)
    await pressControl(other, 'Воспроизвести')
    releaseRequests()
    await seek(other, 20)
    await other.getByText('Позиция изменена в другом плеере.').waitFor()
    await pressControl(other, 'Пауза')
    await pressControl(other, 'Воспроизвести')
    // The variable is reused for the other page. The waiter is created after the conflict, so an
    // earlier save can't satisfy it.
    saved = waitForSave(other)
    await seek(other, 30)
    await saved
    // Playback went on from 30. A value under 70 shows that the first tab's 90 didn't replace it.
    expect((await videoState(other)).time).toBeLessThan(70)
  },
)

journey(
  'the next episode is offered after the end, even after returning to the tab, and also from the other source',
  async ({ page, context, open, signIn }) => {
    await signIn('mika')
    await open('/anime/101')
    // The first tab has to finish loading before it is hidden; otherwise it might learn of the
    // finished episode from its first load and not from the return.
    await button(page, 'Начать просмотр').waitFor()
    await setTabVisible(page, false)

    const other = await context.newPage()
    await openPage(other, '/anime/101')
    await pickFrom(other, /^Серия/, '3 серия')
    // Another position may be saved before the end.
    const endSaved = other.waitForResponse(
      (response) => response.ok() && /"is_finished":true/.test(response.request().postData() ?? ''),
    )
    // The video lasts 100 seconds, so it plays its last second and ends by itself.
    await seek(other, 99)
    await endSaved
    await other.close()

    await setTabVisible(page, true)
    await button(page, 'Серия: 4 серия').waitFor()
    // Episode 3 is finished, so episode 4 is offered as a new start and not as a resumed position.
    expect(await page.getByText('Продолжаем с места').count()).toBe(0)
    await button(page, 'Запасной').click()
    await button(page, 'Серия: 4 серия').waitFor()
  },
)

journey(
  'a guest’s position is restored, but not for other users',
  async ({ page, open, signIn }) => {
    await open('/anime/104')
    await pickFrom(page, /^Озвучка/, 'Японская')
    await pickFrom(page, /^Серия/, '3 серия')
    await seek(page, 40)
    // Waits until playback has passed the target, because a position that was merely seeked to
    // isn't saved.
    await expect.poll(async () => (await videoState(page)).time).toBeGreaterThan(40)
    await page.getByRole('link', { name: 'Vantik' }).first().click()
    await page.waitForURL('/')
    await page.goBack()
    await button(page, 'Серия: 3 серия').waitFor()
    await button(page, 'Озвучка: Японская').waitFor()
    // The bound is one second below the seek target, so a position restored slightly early still
    // passes.
    await expect.poll(async () => (await videoState(page)).time).toBeGreaterThan(39)

    await signIn('sova')
    // Tells the open page that the session has changed without reloading it. A message skips just
    // the channel object that sent it, so the page's own channel of this name receives it too.
    await page.evaluate(() => {
      new BroadcastChannel('vantik:auth-session').postMessage('session-changed')
    })
    await button(page, 'Серия: 1 серия').waitFor()
    // The new user gets neither the guest's episode nor the guest's dub.
    expect(await button(page, 'Озвучка: Японская').count()).toBe(0)
    await button(page, /^Меню профиля/).click()
    await page.getByRole('menuitem', { name: 'Выйти' }).click()
    await page.getByRole('banner').getByRole('link', { name: 'Войти' }).waitFor()
    await button(page, 'Серия: 1 серия').waitFor()
    // After signing out the page is a guest's again, yet the position near 40 from before doesn't
    // return.
    await expect.poll(() => videoState(page)).toEqual({ time: 0, paused: true })
  },
)

journey(
  'a save whose response was lost isn’t treated as a conflict, and is repeated when the connection is back',
  async ({ page, context, open, signIn, expectedErrors }) => {
    expectedErrors.push(/net::ERR|MissingScript|failed/)
    await signIn('mika')
    await open('/anime/121')
    await button(page, 'Начать просмотр').click()
    const saves = '**/me/playback-positions/121/*'
    // The request reaches the server, which can store the position, and then the page is told that
    // the connection failed. From here on the server may hold a save that the page believes lost.
    await page.route(saves, async (route) => {
      await route.fetch()
      await route.abort('internetdisconnected')
    })
    await seek(page, 40)
    await expect.poll(async () => (await videoState(page)).time).toBeGreaterThan(40)
    await pressControl(page, 'Пауза')
    const notice = page.getByText('Позиция просмотра пока не сохранена.')
    await notice.waitFor()
    // Each return to the tab loads the server's positions, including the save that the page thinks
    // failed. Neither the first nor the second look may take it for another player's.
    for (let look = 0; look < 2; look += 1) {
      // The end anchor keeps out saves, whose address goes on after the number.
      const positions = page.waitForResponse(/\/me\/playback-positions\/121$/)
      await setTabVisible(page, false)
      await setTabVisible(page, true)
      await positions
    }
    expect(await page.getByText('Продолжаем с места').count()).toBe(0)

    // Has to come before the connection returns, or the repeated save would be aborted as well.
    await page.unroute(saves)
    // Going offline and back makes the browser fire its online event, which is the cue for the
    // repeat.
    await context.setOffline(true)
    await context.setOffline(false)
    await notice.waitFor({ state: 'detached' })
  },
)

journey(
  'positions that fail to load are requested once, and again on retry or when the connection is back',
  async ({ page, context, open, site, signIn, expectedErrors }) => {
    // Other requests sent while offline may fail too.
    expectedErrors.push(/status of 503|net::ERR|ApiTransportError/)
    const removeFault = site.faults.add({ path: '/me/playback-positions/121', status: 503 })
    let requests = 0
    // Registered before the page opens, so that the first request is counted. The comparison with
    // the end of the address leaves out saves.
    page.on('request', (request) => {
      if (request.url().endsWith('/me/playback-positions/121')) requests += 1
    })
    await signIn('mika')
    await open('/anime/121')
    const problem = page.getByText('Не удалось загрузить сохранённую позицию просмотра.')
    await problem.waitFor()
    removeFault()
    // No automatic repeat happened before the message appeared. The fault is already gone, so the
    // click on retry can succeed.
    expect(requests).toBe(1)
    await button(page, 'Повторить').click()
    await button(page, 'Начать просмотр').waitFor()

    const positions = '**/me/playback-positions/121'
    // This time the request fails in the network and not with a status, and nobody presses retry:
    // the return of the connection alone has to load the positions.
    await page.route(positions, (route) => route.abort('internetdisconnected'))
    await open('/anime/121')
    await problem.waitFor()
    await page.unroute(positions)
    await context.setOffline(true)
    await context.setOffline(false)
    await button(page, 'Начать просмотр').waitFor()
  },
)

journey('another dub after the end restarts the episode', async ({ page, open, signIn }) => {
  // Runs before the page's own scripts, so the settings are in place when the player starts. The
  // episode has to rest at its end here, not give way to the next one.
  await page.addInitScript(() => {
    const off = { op: false, ed: false, filler: false, autoNext: false }
    localStorage['vantik_player_autoskip'] = JSON.stringify(off)
  })
  await signIn('mika')
  await open('/anime/101')
  await button(page, 'Начать просмотр').click()
  await seek(page, 99)
  await expect.poll(() => videoState(page)).toEqual({ time: 100, paused: true })
  await pressControl(page, /^Озвучка: Голос прибоя/)
  await page.getByRole('option', { name: 'Оригинал, озвучка' }).click()
  await button(page, 'Озвучка: Оригинал').waitFor()
  // Keeping the position, as a change of dub in mid-episode does, would leave the new dub at 100,
  // where nothing is left to play.
  await expect.poll(() => videoState(page)).toEqual({ time: 0, paused: true })
})

journey(
  'after leaving a watch room, playback continues from the room’s position',
  async ({ page, open, signIn }) => {
    await signIn('mika')
    await open('/anime/121')
    await button(page, 'Смотреть вместе').click()
    await page.waitForURL(/watchRoom=/)
    await button(page, 'Начать просмотр').click()
    await expect.poll(() => videoState(page)).toMatchObject({ paused: false })
    const saved = waitForSave(page)
    await seek(page, 40)
    await saved
    // The room plays on more than five seconds past the save near 40, so that the two positions
    // can be told apart.
    await expect.poll(async () => (await videoState(page)).time).toBeGreaterThan(45)
    await button(page, 'Закрыть совместный просмотр').click()
    await page.waitForURL('/anime/121')
    await button(page, 'Смотреть вместе').waitFor()
    // Resuming from the save near 40 would start below this bound; the two seconds under 45 allow
    // for a small step back.
    await expect.poll(async () => (await videoState(page)).time).toBeGreaterThan(43)
  },
)

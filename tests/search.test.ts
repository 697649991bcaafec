/*
 * Drives the search box by keyboard, mouse and paste, and checks what the results dialog shows and
 * where a chosen result leads. The locator helpers look their element up anew on use, so they keep
 * working after a navigation or a new render. Several journeys hold scripts or search requests,
 * act while these are pending, then release them and check the outcome; that order makes the races
 * repeatable.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { journey } from './support/journey'

const field = (page: Page) => page.getByRole('combobox', { name: 'Поиск аниме и пользователей' })
const results = (page: Page) => page.getByRole('dialog', { name: 'Результаты поиска' })
const selectedOption = (page: Page) => results(page).locator('[role=option][data-active-item]')

journey('a title and a user can be found with the keyboard', async ({ page, open }) => {
  // Titles replace users that were found earlier, so both requests are awaited.
  const waitForBoth = async () => {
    // Types into whatever has the focus and clears nothing, so the field must be focused and empty
    // before a call.
    await page.keyboard.type('ни')
    // Without exact, a longer text containing the word, in whatever letter case, could end the
    // wait early.
    await results(page).getByText('Пользователи', { exact: true }).waitFor()
    await results(page).getByText('Аниме', { exact: true }).waitFor()
  }
  await open('/about')
  await field(page).focus()
  await waitForBoth()
  await page.keyboard.press('ArrowDown')
  const title = await selectedOption(page).locator('b').innerText()
  expect(title.toLowerCase()).toContain('ни')
  await page.keyboard.press('Enter')
  await page.waitForURL(/\/anime\/\d+$/)
  await results(page).waitFor({ state: 'detached' })

  // The cleared field keeps the focus.
  expect(await field(page).inputValue()).toBe('')
  await waitForBoth()
  // Past the clear button and the titles tab.
  for (const key of ['Tab', 'Tab', 'Tab', 'Enter']) await page.keyboard.press(key)
  // Pressed before this option is there, ArrowDown could act on a list that hasn't switched to
  // users yet.
  await results(page).getByRole('option', { name: /@nika/ }).waitFor()
  await page.keyboard.press('ArrowDown')
  expect(await selectedOption(page).innerText()).toContain('@nika')
  await page.keyboard.press('Enter')
  await page.waitForURL('/user/nika')
})

journey(
  'results open in a new tab, and a pasted sentence finds no users',
  async ({ page, context, open }) => {
    await open('/about')
    await field(page).fill('лисий')
    const find = results(page).getByRole('option', { name: 'Лисий час' }).first()
    // Listening starts before the click, or the new tab's event could be missed.
    const tab = context.waitForEvent('page')
    await find.click({ modifiers: ['ControlOrMeta'] })
    await (await tab).waitForURL(/\/anime\/\d+$/)
    expect(await find.isVisible()).toBe(true)

    // Thirteen characters repeated nine times make a text of 117.
    await field(page).fill('Кто это был? '.repeat(9))
    await results(page).getByText('Ничего не найдено').waitFor()
    // An alert would mean that a request failed, not that nothing was found.
    expect(await results(page).getByRole('alert').count()).toBe(0)
  },
)

journey(
  'text typed before the scripts have loaded is searched, even if the page renders from scratch',
  async ({ page }) => {
    // The browser renders a page with such a query string from scratch.
    for (const address of ['/about', '/about?from=friend']) {
      const releaseScripts = await holdRequests(page, '**/assets/*.js')
      // Waiting for the load event could hang here: the held scripts delay it, and they are
      // released only after the typing.
      await page.goto(address, { waitUntil: 'commit' })
      await field(page).click()
      await page.keyboard.type('лисий час')
      releaseScripts()
      await results(page).getByRole('option', { name: 'Лисий час' }).first().waitFor()
      // Looks for whichever input has the focus, so both focus and text must survive even if the
      // element was replaced.
      expect(await page.locator('input:focus').inputValue()).toBe('лисий час')
    }
  },
)

journey(
  'Enter opens the first result once it has loaded, unless the search has changed',
  async ({ page, open }) => {
    const search = /\/anime\/search/
    await open('/about')
    let releaseResults = await holdRequests(page, search)
    await field(page).click()
    await page.keyboard.type('лисий')
    await page.keyboard.press('Enter')
    releaseResults()
    await page.waitForURL(/\/anime\/\d+$/)

    await open('/about')
    // Maps a text to a way of changing one's mind after Enter: typing on («лиси» becomes «лисий»),
    // Escape, or a click elsewhere on the page.
    const clearSearch: Record<string, () => Promise<void>> = {
      лиси: () => page.keyboard.type('й'),
      кит: () => page.keyboard.press('Escape'),
      ни: () => page.mouse.click(20, 600),
    }
    for (const [text, regret] of Object.entries(clearSearch)) {
      releaseResults = await holdRequests(page, search)
      await field(page).fill(text)
      await page.keyboard.press('Enter')
      await regret()
      releaseResults()
      await field(page).click()
      // Checked right after the release, the address could still be /about with a navigation about
      // to follow. A visible option shows that results have arrived.
      await results(page).getByRole('option').first().waitFor()
      expect(new URL(page.url()).pathname, text).toBe('/about')
    }
  },
)

const afterRelease = 'a release that has replaced the search keeps what is typed'
journey(afterRelease, async ({ page, open, expectedErrors }) => {
  expectedErrors.push(/status of 404/)
  await open('/about')
  let isReplaced = true
  let startOver = () => {}
  // The promise is resolved from outside: its executor runs at once and hands resolve to
  // startOver.
  const hasTyped = new Promise<void>((resolve) => {
    startOver = resolve
  })
  await page.route('**', async (route) => {
    const request = route.request()
    // A navigation brings in the new release: from then on scripts load normally. Until then they
    // wait for the typing and get a 404.
    if (request.isNavigationRequest()) isReplaced = false
    const isScript = /\.js$/.test(new URL(request.url()).pathname)
    if (!isReplaced || !isScript) return route.continue()
    await hasTyped
    return route.fulfill({ status: 404 })
  })
  await field(page).click()
  await page.keyboard.type('лисий')
  startOver()
  await results(page).getByRole('option', { name: 'Лисий час' }).first().waitFor()
  expect(await page.locator('input:focus').inputValue()).toBe('лисий')
})

journey('results are never shown for another query', async ({ page, open }) => {
  const asked: string[] = []
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    // Requests for users have another path and aren't recorded.
    if (pathname.endsWith('/anime/search')) asked.push(searchParams.get('q') ?? '')
  })
  await open('/about')
  await field(page).focus()
  await page.keyboard.type('   ')
  expect(await results(page).isVisible()).toBe(false)
  // Inserts the word with a single input event, so no partial words are searched. The field now
  // holds three spaces and «лисий», yet the recorded query is «лисий».
  await page.keyboard.insertText('лисий')
  const options = results(page).getByRole('option')
  await options.first().waitFor()

  // The encoded letters are «ни». The query «кит» starts with another letter and isn't held.
  const outdatedResponse = /anime\/search\?.*q=%D0%BD%D0%B8/
  const releaseRequests = await holdRequests(page, outdatedResponse)
  const request = page.waitForRequest(outdatedResponse)
  // A trailing space leaves the trimmed query as it was: the options stay and no request is added.
  await page.keyboard.type(' ')
  expect(await options.count()).toBeGreaterThan(0)
  await field(page).fill('ни')
  // Read once, without polling: the old options must be gone as soon as the text differs.
  expect(await options.count()).toBe(0)
  await expect.poll(() => asked).toEqual(['лисий', 'ни'])
  // Its response arrives only after that for the next text.
  await field(page).fill('кит')
  await options.first().waitFor()
  releaseRequests()
  await (await request).response()
  // Gives the page a frame in which a late answer could have been drawn.
  await page.evaluate(() => new Promise(requestAnimationFrame))
  for (const title of await options.locator('b').allInnerTexts()) {
    expect(title.toLowerCase()).toContain('кит')
  }
  expect(asked).toEqual(['лисий', 'ни', 'кит'])
})

journey(
  'titles and users fail and retry separately; Escape leaves the phone panel open',
  async ({ page, open, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    // The fault covers one request, so the retry gets through.
    site.faults.add({ path: '/users/search', status: 503, times: 1 })
    await page.setViewportSize({ width: 390, height: 844 })
    await open('/about')
    await page.getByRole('button', { name: 'Открыть разделы' }).click()
    await field(page).fill('ника')
    const problem = results(page).getByRole('alert')
    await problem.filter({ hasText: 'Не удалось найти пользователей.' }).waitFor()
    await problem.getByRole('button', { name: 'Повторить' }).click()
    await results(page).getByRole('option', { name: /@nika/ }).waitFor()

    await page.keyboard.press('Escape')
    await results(page).waitFor({ state: 'detached' })
    // The field is found by role, which skips hidden elements, so this also shows that the panel
    // is still open.
    expect(await field(page).inputValue()).toBe('ника')
    await page.keyboard.press('ArrowDown')
    await results(page).getByRole('option', { name: /@nika/ }).click()
    await page.waitForURL('/user/nika')
    await page.getByRole('button', { name: 'Открыть разделы' }).waitFor()
  },
)

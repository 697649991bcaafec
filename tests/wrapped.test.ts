import { buffer } from 'node:stream/consumers'
import type { Download, Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { chunkUrl } from './support/built-chunks'
import { journey } from './support/journey'

const phone = { width: 390, height: 844 }
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const statistic = (page: Page, index: number) =>
  page.getByText(new RegExp(`^${index} из \\d+$`)).waitFor()

/** Taps the slide's edge at an element's height, where nothing is visible. */
async function tapNextTo(page: Page, element: Locator): Promise<void> {
  await element.waitFor()
  const { y, height } = (await element.boundingBox()) ?? expect.fail('out of sight')
  await page.mouse.click(phone.width - 30, y + height / 2)
}

/** The width and height of a PNG file. */
async function sizeOf(download: Download): Promise<number[]> {
  const content = await buffer(await download.createReadStream())
  expect(content.subarray(1, 4).toString()).toBe('PNG')
  return [content.readUInt32BE(16), content.readUInt32BE(20)]
}

/** Presses a button that saves the picture, and compares the picture with the card on the page. */
async function savePicture(page: Page, name: string): Promise<void> {
  const [download] = await Promise.all([page.waitForEvent('download'), button(page, name).click()])
  expect(download.suggestedFilename()).toMatch(/^vantik-wrapped-\d{4}\.png$/)
  const card = await page.locator('.share-card').boundingBox()
  const [width, height] = await sizeOf(download)
  expect(width).toBe(2 * (card?.width ?? 0))
  expect(Math.abs((height ?? 0) - 2 * (card?.height ?? 0))).toBeLessThan(2)
  await button(page, name).waitFor()
}

/** Shares the picture with a share sheet that fails with this error. Returns what the sheet was given. */
async function shareAndFail(page: Page, error: string): Promise<unknown> {
  const offer = page.evaluate(
    (name) =>
      new Promise((done) => {
        navigator.canShare = ({ files = [] } = {}) => files.length === 1
        navigator.share = async ({ files = [], title } = {}) => {
          done([files[0]?.name, title])
          throw new DOMException('', name)
        }
      }),
    error,
  )
  await button(page, 'Поделиться').click()
  return offer
}

journey('the yearly summary is a story on a phone', async ({ page, open, signIn, site }) => {
  const files = new Set<string>()
  page.on('request', (request) => {
    const { pathname } = new URL(request.url())
    if (pathname.startsWith('/assets/')) files.add(pathname)
  })
  await page.setViewportSize(phone)
  await signIn('mika')
  const todaysVisit = page.waitForResponse('**/me/progression/daily')
  await open('/user/mika')
  await todaysVisit
  // The next day brings a daily reward, which must wait for the end of the story.
  site.world.advance(86_400_000)
  await open('/wrapped')
  await statistic(page, 1)
  expect(await button(page, 'Предыдущая история').isDisabled()).toBe(true)

  await page.keyboard.press('Control+ArrowRight')
  await page.keyboard.press('Shift+ArrowRight')
  await statistic(page, 2)
  await page.mouse.click(300, 400)
  await statistic(page, 3)
  await page.mouse.click(100, 400)
  await statistic(page, 2)
  await button(page, 'Следующая история').click()
  await statistic(page, 3)
  await page.mouse.move(300, 400)
  await page.mouse.down()
  await page.mouse.move(180, 410, { steps: 3 })
  await page.mouse.up()
  await statistic(page, 4)
  // The exact figures replace the rounded ones, and the slide stays.
  const exactFigures = page.getByText('Точное время просмотра').filter({ visible: true })
  await exactFigures.click()
  await page.getByRole('columnheader', { name: 'Секунды' }).waitFor()
  await statistic(page, 4)
  await exactFigures.click()
  await tapNextTo(page, exactFigures)
  await statistic(page, 5)

  for (let slide = 6; slide <= 9; slide += 1) await page.keyboard.press('ArrowRight')
  // Screen readers announce the slide without its number.
  const announcement = page.locator('[aria-live="polite"]')
  await announcement.getByRole('heading', { name: 'Аниме №1 года' }).waitFor()
  expect(await announcement.getByText(/^9 из/).count()).toBe(0)
  // The picture of the year's best title is tapped like any part of the slide; only its small poster is a link.
  await page.mouse.click(195, 422)
  await statistic(page, 10)
  await tapNextTo(page, page.locator('.story-bookmark').first())
  await statistic(page, 11)
  for (let slide = 12; slide <= 14; slide += 1) await page.keyboard.press('ArrowRight')
  await page.getByRole('heading', { name: 'Поделись итогами' }).waitFor()
  // The browser permits sharing only briefly after the press, so everything that the picture needs has loaded by then.
  const screenshotLibrary = chunkUrl('node_modules/modern-screenshot/dist/index.mjs')
  await expect.poll(() => [...files]).toContain(screenshotLibrary)
  const fonts = () => [...files].filter((file) => file.endsWith('.woff2'))
  const known = fonts()
  // A dismissed share sheet is no error and shows no message; a failed one does.
  await shareAndFail(page, 'AbortError')
  expect(fonts()).toEqual(known)
  // If the browser has forgotten the press anyway, the picture is downloaded.
  const saving = page.waitForEvent('download')
  await shareAndFail(page, 'NotAllowedError')
  expect((await saving).suggestedFilename()).toMatch(/^vantik-wrapped-\d{4}\.png$/)
  expect(await shareAndFail(page, 'DataError')).toEqual([
    expect.stringMatching(/^vantik-wrapped-\d{4}\.png$/),
    expect.stringMatching(/^Мой Vantik Wrapped \d{4}$/),
  ])
  const complaint = page.getByText('Не удалось создать картинку')
  await complaint.first().waitFor()
  expect(await complaint.count()).toBe(1)
  await page.keyboard.press('Escape')
  await page.waitForURL('/user/mika')
  await page.getByRole('dialog', { name: 'Ежедневная серия' }).waitFor()
})

journey('the yearly summary is one page on a wide screen', async ({ page, open, signIn }) => {
  await signIn('rin_s')
  await open('/wrapped')
  await page.getByRole('heading', { name: 'Твой год в аниме' }).waitFor()
  expect(await page.title()).toBe('Wrapped | Vantik')
  await savePicture(page, 'Скачать картинку')
  // A narrower window switches to the story, from its first slide.
  await page.setViewportSize({ ...phone, width: 767 })
  await statistic(page, 1)
})

const availability = 'the year opens to whoever watched something, while its season lasts'
journey(availability, async ({ page, open, signIn, site, expectedErrors }) => {
  expectedErrors.push(/status of 503/)
  await open('/wrapped')
  const signInLink = page.getByRole('link', { name: 'Войти' })
  expect(await signInLink.getAttribute('href')).toBe('/login?redirect=%2Fwrapped')

  await signIn('den_2000')
  await page.request.patch('/api/v1/users/me', { data: { name: 'Ден' } })
  site.faults.add({ path: '/me/year-in-review', status: 503, times: 1 })
  await open('/wrapped')
  await page.getByText('Не удалось загрузить итоги года.').waitFor()
  await button(page, 'Повторить').click()
  await page.getByRole('heading', { name: /^За \d{4} год пока пусто$/ }).waitFor()

  site.world.advance(61 * 86_400_000)
  await open('/user/den_2000')
  await open('/wrapped')
  await page.waitForURL('/')
  await page.goBack()
  await page.waitForURL('/user/den_2000')
})

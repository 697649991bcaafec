/*
 * Drives the frame search page in a browser, from the guest's login link to the scene found for a
 * picture. One journey shares one page, so its steps build on each other: refused files, a search
 * without a match, then a pasted picture whose search fails once and succeeds on the second try.
 * The clip of the found scene fails once too, and the last steps check what remains after leaving
 * the page and coming back.
 */
import { readFile } from 'node:fs/promises'
import sharp from 'sharp'
import { expect } from 'vitest'
import { journey } from './support/journey'

journey('a screenshot finds its title', async ({ page, open, signIn, site, expectedErrors }) => {
  expectedErrors.push(/status of 503/, /net::ERR_FAILED/, /Player media error/)
  await open('/frame-search')
  await page.getByRole('main').getByRole('link', { name: 'Войти' }).waitFor()
  await signIn('mika')
  await open('/frame-search')

  const picture = await readFile('site/pictures/bannertram.webp')
  const empty = { create: { width: 64, height: 36, channels: 4 as const, background: '#0000' } }
  const transparent = await sharp(empty).png().toBuffer()
  const choose = (name: string, mimeType: string, buffer: Buffer) =>
    page.getByLabel('Выбрать кадр из аниме').setInputFiles({ name, mimeType, buffer })
  const find = page.getByRole('button', { name: 'Найти аниме' })

  // The bytes are a real WebP picture, so only the declared type can cause this refusal. The next
  // file is the reverse: an accepted type with unreadable bytes.
  await choose('notes.gif', 'image/gif', picture)
  await page.getByText('Выберите изображение в формате JPG, PNG или WebP.').waitFor()
  expect(await find.isDisabled()).toBe(true)
  await choose('notes.png', 'image/png', Buffer.from('not a picture'))
  await page.getByText('Не удалось прочитать изображение.').waitFor()

  await choose('nothing.png', 'image/png', transparent)
  // Listen before the click, or the request could pass before anyone waits for it.
  const asked = page.waitForRequest(/frame-search$/)
  await find.click()
  expect((await asked).postDataJSON().vector).toBe('9hCEIQhCEIQhCEIQhCCEIQhBCEIQ')
  await page.getByText('Подходящих вариантов нет').waitFor()
  await page.getByRole('button', { name: 'Новый поиск' }).click()
  expect(await page.evaluate(() => document.activeElement?.tagName)).toBe('H1')

  // The bytes travel as plain numbers, because the File and the clipboard data have to be built
  // inside the page.
  await page.evaluate(
    (bytes) => {
      const clipboardData = new DataTransfer()
      const file = new File([Uint8Array.from(bytes)], 'frame.webp', { type: 'image/webp' })
      clipboardData.items.add(file)
      const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true })
      document.body.dispatchEvent(paste)
    },
    [...picture],
  )
  await page.getByText('frame.webp').waitFor()
  // The fault is used up by one request, so the same button succeeds on the next click.
  site.faults.add({ path: '/me/frame-search', status: 503, times: 1 })
  await find.click()
  await page.getByText('Произошла ошибка. Попробуйте ещё раз.').waitFor()
  await page.route(/\/video\//, (route) => route.abort(), { times: 1 })
  await find.click()
  await page.getByRole('heading', { name: 'Последний трамвай до моря' }).waitFor()

  const clip = page.getByRole('region', { name: 'Превью найденной сцены' })
  const failure = clip.getByRole('alert')
  await failure.getByText('Не удалось загрузить видео.').waitFor()
  await clip.getByRole('button', { name: 'Воспроизвести' }).click()
  await failure.getByRole('button', { name: 'Повторить' }).click()
  await failure.waitFor({ state: 'detached' })
  expect(await page.locator('.toaster [data-type=error]').count(), 'the error is shown once').toBe(
    0,
  )
  await page.getByRole('link', { name: 'Открыть в Vantik' }).click()
  await page.waitForURL('/anime/112')
  await page.goBack()
  await page.getByRole('heading', { name: 'Последний трамвай до моря' }).waitFor()
  const own = page.getByRole('img', { name: 'Ваш исходный кадр' })
  // An image that hasn't loaded, or is broken, has a natural width of 0.
  await expect.poll(() => own.evaluate((image: HTMLImageElement) => image.naturalWidth)).not.toBe(0)
})

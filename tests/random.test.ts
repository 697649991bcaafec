/*
 * Draws random titles and checks both the page and the exact requests behind it. Listeners are
 * attached before the page opens, so the recorded list covers the first draw, a failed draw by
 * genre and its retry. After that the drawn title has to survive going back, but not a reload.
 */
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { journey } from './support/journey'

journey(
  'a random title can be drawn, optionally of one genre',
  async ({ page, open, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    const requests: string[] = []
    page.on('request', (request) => {
      // Splitting gives undefined for other addresses, which are skipped. An address ending in
      // "random?genre=Drama" is recorded as "genre=Drama".
      const [, query] = request.url().split('/api/v1/anime/random?')
      if (query !== undefined) requests.push(query)
    })
    // A cancelled or broken request adds an extra entry and so fails the comparison below. A 503
    // is still a response and doesn't count as lost.
    page.on('requestfailed', (request) => requests.push(`lost ${request.url()}`))
    const result = page.getByRole('region', { name: 'Результат случайного выбора' })
    await open('/random')
    // Holding the answer keeps the page in its loading state long enough to see the disabled
    // button.
    const releaseChoice = await holdRequests(page, '**/anime/random*')
    await page.getByRole('button', { name: 'Выбрать аниме' }).click()
    expect(await page.getByRole('button', { name: 'Выбираем…' }).isDisabled()).toBe(true)
    releaseChoice()
    await result.getByRole('heading', { name: 'Вам выпало' }).waitFor()

    const removeFault = site.faults.add({
      path: '/anime/random',
      status: 503,
      code: 'SERVICE_UNAVAILABLE',
    })
    await page.getByRole('button', { name: 'Жанр' }).click()
    await page.getByRole('menuitemradio', { name: 'Драма' }).click()
    await result.getByRole('alert').getByText('Не удалось выбрать аниме').waitFor()
    removeFault()
    await page.getByRole('button', { name: 'Повторить' }).click()
    await result.getByRole('link', { name: 'Драма' }).waitFor()
    await page.getByRole('button', { name: 'Выбрать ещё' }).waitFor()
    // Choosing a genre draws at once, so the genre appears twice: for the failed draw and for the
    // retry.
    expect(requests).toEqual(['', 'genre=Drama', 'genre=Drama'])

    // The drawn title is still there after a visit to its page.
    const drawn = result.getByRole('article').getByRole('heading')
    const title = await drawn.innerText()
    await result.getByRole('article').getByRole('link').first().click()
    await page.getByRole('heading', { level: 1, name: title }).waitFor()
    await page.goBack()
    expect(await drawn.innerText()).toBe(title)
    await page.getByRole('button', { name: 'Жанр Драма' }).waitFor()
    // A reloaded page doesn't draw a title by itself.
    await page.reload()
    await page.getByRole('button', { name: 'Жанр Драма' }).waitFor()
    await page.getByRole('button', { name: 'Выбрать аниме' }).click()
    await drawn.waitFor()
  },
)

/*
 * Covers a streamer's archive from both sides: a viewer finds a title and watches it with a
 * recording, and an administrator edits the entries. The two admin journeys also write through the
 * API while the form is open, so that the form's revision becomes outdated; its save is then
 * refused and it has to load the current version. Conditions that take time, such as scrolling,
 * are checked with expect.poll, which repeats them until they hold or time runs out.
 */
import { expect } from 'vitest'
import { isOnScreen } from './support/actions/on-screen'
import { journey } from './support/journey'

const sova = '57ea3e75-0000-4000-8000-000000000001'

journey(
  'a viewer finds a title in a streamer’s archive and watches it with the recording',
  async ({ page, open, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/, /Unrecognized feature: 'web-share'/)
    // A set counts repeated requests to one path once.
    const asked = new Set<string>()
    page.on('request', (request) => {
      const { pathname } = new URL(request.url())
      if (pathname.startsWith('/api/v1/streamers')) asked.add(pathname)
    })

    await open('/streamers')
    await page.getByRole('link', { name: 'Сова смотрит' }).click()
    await page.getByRole('link', { name: 'Архив TG' }).waitFor()
    const titles = page.getByRole('main').getByRole('article')
    const search = page.getByRole('searchbox', { name: 'Найти аниме в архиве' })
    await search.fill('нет такого')
    await page.getByText('Аниме не найдены').waitFor()
    // The spaces and capitals are deliberate: the search has to ignore both to find «Лисий час».
    await search.fill(' ЛИСИЙ ')
    await expect.poll(() => titles.count()).toBe(1)
    await titles.getByRole('img', { name: 'Оценка Сова смотрит: 9 из 10' }).waitFor()
    // The directory came with the server-rendered page.
    expect([...asked]).toEqual([`/api/v1/streamers/${sova}`])
    await titles.getByRole('link', { name: 'Лисий час' }).click()
    await page.getByRole('button', { name: 'Аниме', pressed: true }).waitFor()

    // The fault lasts until removeFault is called, which must come before the retry.
    const removeFault = site.faults.add({ path: /recording-source$/, status: 503 })
    await page.getByRole('button', { name: 'Со стримером' }).click()
    await page.getByText('Не удалось загрузить видео.').waitFor()
    removeFault()
    await page.getByRole('alert').getByRole('button', { name: 'Повторить' }).click()
    const video = page.getByLabel('Запись 1: Серии 1–3, смотрим впервые').locator('video')
    // The duration is NaN until the metadata has loaded, hence the polling. Getting 100 shows that
    // the video itself was read.
    await expect.poll(() => video.evaluate((video: HTMLVideoElement) => video.duration)).toBe(100)

    const choose = async (recording: RegExp) => {
      await page.getByRole('button', { name: /^Записи: / }).click()
      await page.getByRole('option', { name: recording }).click()
    }
    await choose(/^Запись 4/)
    const frame = page.getByTitle(/^Запись 4: Серия 8/)
    expect(await frame.getAttribute('src')).toMatch(/\/embed\/vantik10204$/)
    await choose(/Финал, камера упала/)
    // This recording is offered as a link to its post, not as an embedded frame.
    const link = page.getByRole('link', { name: 'Открыть запись' })
    expect(await link.getAttribute('href')).toBe('https://t.me/vantik_sova/10206')

    // Switching the mode adds no entry to the browser's history.
    expect(new URL(page.url()).search).toBe('?mode=streamer')
    await page.goBack()
    // The field gets back the text as it was typed, spaces and capitals included.
    await expect.poll(() => search.inputValue()).toBe(' ЛИСИЙ ')
    expect(await titles.count()).toBe(1)
  },
)

journey(
  'added titles and keyboard focus scroll into view in a long archive',
  async ({ page, open, signIn, context, expectedErrors }) => {
    expectedErrors.push(/status of 409/)
    await signIn('sova')
    await open('/admin')
    const panel = page.getByRole('main')
    await panel.getByRole('button', { name: 'Стримеры' }).click()
    const row = panel.getByRole('listitem').filter({ hasText: 'Сова смотрит' })
    await row.getByRole('button', { name: 'Редактировать' }).click()
    await panel.getByRole('combobox', { name: 'Добавить аниме' }).fill('последняя бензоколонка')
    // The option must be there before ArrowDown, or the key would have nothing to select.
    await page.getByRole('option', { name: /^Последняя бензоколонка/ }).waitFor()
    await page.keyboard.press('ArrowDown')
    await page.keyboard.press('Enter')
    // A new title goes to the end. Until it is added, this locator finds the previous last
    // heading, so the text is polled first.
    const added = panel.getByRole('heading', { level: 3 }).last()
    await expect.poll(() => added.innerText()).toContain('бензоколонка')
    await expect.poll(() => isOnScreen(added)).toBe(true)

    const focused = page.locator(':focus')
    await panel.getByLabel('Имя').focus()
    for (let stop = 0; stop < 40; stop += 1) {
      await page.keyboard.press('Tab')
      // The message names the tab stop, which tells where in the forty steps a failure happened.
      await expect.poll(() => isOnScreen(focused), { message: `stop ${stop}` }).toBe(true)
    }

    // Another moderator was faster.
    const path = `/api/v1/admin/streamers/${sova}`
    // The context's requests share the page's cookies, so they act as the signed-in user. The
    // revision read here is current, so the write below succeeds and leaves the form's own
    // revision behind.
    const { revision, name, photo_url } = await (await context.request.get(path)).json()
    const data = { name, photo_url, links: [], archives: [], revision }
    expect((await context.request.put(path, { data })).status()).toBe(204)
    await panel.getByRole('button', { name: 'Сохранить' }).click()
    const renew = panel.getByRole('button', { name: 'Загрузить актуальную версию' })
    await renew.waitFor()
    await expect.poll(() => isOnScreen(renew)).toBe(true)
    await renew.click()
    // The other write emptied the archives, so no title headings may remain once the form is
    // renewed.
    await expect.poll(() => panel.getByRole('heading', { level: 3 }).count()).toBe(0)
  },
)

journey(
  'an administrator edits a streamer’s archive',
  async ({ page, open, signIn, context, expectedErrors }) => {
    expectedErrors.push(/status of 409/)
    await signIn('sova')
    await open('/admin')
    const panel = page.getByRole('main')
    await panel.getByRole('button', { name: 'Стримеры' }).click()
    await panel.getByRole('button', { name: 'Добавить стримера' }).click()
    await panel.getByLabel('Имя').fill('Мира')
    await panel.getByLabel(/^Фото/).fill('/streamer-photos/mika.webp')
    const picker = panel.getByRole('combobox', { name: 'Добавить аниме' })
    await picker.fill('лисий час')
    await page
      .getByRole('option', { name: /^Лисий час/ })
      .first()
      .click()
    await panel.getByRole('heading', { name: 'Лисий час', exact: true }).waitFor()
    // Choosing a title clears the picker, ready for the next one.
    expect(await picker.inputValue()).toBe('')

    // The index picks the link field of the recording just added, as new ones go last. The second
    // address is on a host that the form must reject.
    for (const [index, url] of ['https://t.me/mira/1', 'https://elsewhere.example/2'].entries()) {
      await panel.getByRole('button', { name: 'Добавить запись' }).click()
      await panel
        .getByLabel(/^Ссылка/)
        .nth(index)
        .fill(url)
    }
    const save = panel.getByRole('button', { name: 'Сохранить' })
    await save.click()
    await panel
      .getByRole('alert')
      .getByText(/^Проверь имя, фото/)
      .waitFor()
    // Replaces the rejected address; the first one stays as it was.
    await panel
      .getByLabel(/^Ссылка/)
      .nth(1)
      .fill('https://youtu.be/vantik00002')
    // Moves the second recording up, so the YouTube one comes first.
    await panel.getByRole('button', { name: 'Переместить выше' }).nth(1).click()
    // The focus moved along, to the only mode that is left.
    await page.keyboard.press('Tab')
    await page.keyboard.press('Shift+Tab')
    // The first recording can't go higher, so the focus is expected on its button for moving down.
    await panel
      .getByRole('button', { name: 'Переместить ниже' })
      .first()
      .and(page.locator(':focus'))
      .waitFor()
    await save.click()

    const row = panel.getByRole('listitem').filter({ hasText: 'Мира' })
    await row.getByRole('button', { name: 'Редактировать' }).click()
    // Checks two things at once: the new order was saved, and the short address
    // youtu.be/vantik00002 became the full form with v=vantik00002.
    expect(
      await panel
        .getByLabel(/^Ссылка/)
        .first()
        .inputValue(),
    ).toBe('https://www.youtube.com/watch?v=vantik00002')

    // Another user was faster.
    const { items } = await (await context.request.get('/api/v1/streamers')).json()
    // The streamer just created is expected at the end of the directory.
    const { id } = items.at(-1)
    const others = { name: 'Мира К.', photo_url: '/streamer-photos/mika.webp', links: [] }
    // This write names revision 1. Once it is accepted, the revision held by the open form is
    // outdated.
    await context.request.put(`/api/v1/admin/streamers/${id}`, {
      data: { ...others, archives: [], revision: 1 },
    })
    await panel.getByLabel('Имя').fill('Мира О.')
    await save.click()
    await panel.getByText('Данные изменились.').waitFor()
    await panel.getByRole('button', { name: 'Загрузить актуальную версию' }).click()
    // Loading the current version replaces the unsaved «Мира О.» with the name from the other
    // write.
    expect(await panel.getByLabel('Имя').inputValue()).toBe('Мира К.')
    await panel.getByRole('button', { name: 'Закрыть' }).click()

    // The row is matched by «Мира», so it is still found after the change to «Мира К.».
    await row.getByRole('button', { name: 'Удалить' }).click()
    // Without exact, the dialog's question could match too, since it contains the same word.
    await page
      .getByRole('dialog', { name: 'Удалить Мира К.?' })
      .getByText('Удалить', { exact: true })
      .click()
    await row.waitFor({ state: 'detached' })
  },
)

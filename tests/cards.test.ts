/*
 * Tests the anime cards in the component gallery, signed in as mika: the menu for status and
 * reaction, and the dialog that adds a title to a user's lists. The first journey compares the
 * bodies of the POST requests with what the cards show, the second reads the pressed state of the
 * list buttons. Both also let a request fail and repeat it from the same open menu or dialog.
 */
import { expect } from 'vitest'
import { kitJourney } from './component-gallery/journey'
import { holdRequests } from './support/actions/hold-requests'

kitJourney(
  'a change on a card appears at once on the title’s other card',
  async ({ page, openGallery, signIn, site, expectedErrors }) => {
    await signIn('mika')
    await openGallery()
    const cards = page.getByRole('article').filter({ hasText: 'Kiri no Minato no Mamoribito' })
    const badge = (card: number) => cards.nth(card).getByRole('button').first()
    const menu = page.getByRole('menu')
    const choose = (name: string) => menu.getByRole('menuitem', { name, exact: true }).click()
    // Collects the bodies of POST requests only, in order, so at(-1) is the latest change that was
    // saved this way.
    const sent: unknown[] = []
    page.on('request', (request) => {
      if (request.method() === 'POST') sent.push(request.postDataJSON())
    })

    await cards.first().hover()
    await badge(0).click()
    await choose('Не нравится')
    // Replaces the first choice. Without a status nothing is sent yet, and the menu keeps the
    // reaction for later.
    await choose('Нравится')
    await menu.getByText('Выберите статус, чтобы сохранить реакцию «Нравится».').waitFor()
    expect(sent, 'a reaction is saved with a status').toEqual([])

    // The first save fails and the second succeeds. The menu must stay open in between and keep
    // the chosen reaction, since the repeated request has to carry both "watching" and "like".
    site.faults.add({ method: 'POST', path: '/animelist', status: 503, times: 1 })
    expectedErrors.push(/status of 503/)
    await choose('Смотрю')
    await page.getByText('Произошла ошибка. Попробуйте ещё раз.').waitFor()
    await choose('Смотрю')
    await menu.waitFor({ state: 'detached' })
    expect(sent.at(-1)).toEqual({ anilist_id: 107, status: 'watching', reaction: 'like' })
    // The change was made on the first card, but the second shows the same title and must follow
    // without a reload.
    for (const card of [0, 1]) {
      await expect.poll(() => badge(card).getAttribute('aria-label')).toBe('Смотрю')
    }

    await badge(1).click()
    // Choosing the reaction that is already set takes it back. The request then carries reaction:
    // null and no status, so the status isn't sent again.
    await choose('Нравится')
    await expect.poll(() => menu.getByText('Убрать реакцию').count()).toBe(0)
    expect(sent.at(-1)).toEqual({ anilist_id: 107, reaction: null })
    await choose('Удалить из списка')
    await menu.waitFor({ state: 'detached' })
    // Now the other way round: removed through the second card, checked on the first.
    await expect.poll(() => badge(0).getAttribute('aria-label')).toBe('Отметить аниме')

    await badge(0).click()
    await choose('Нравится')
    await page.keyboard.press('Escape')
    await menu.waitFor({ state: 'detached' })
    await badge(0).click()
    await choose('В планах')
    await menu.waitFor({ state: 'detached' })
    expect(sent.at(-1), 'closing the menu discards the reaction').toEqual({
      anilist_id: 107,
      status: 'planned',
    })
  },
)

kitJourney(
  'a title can be added to a list, including a new one',
  async ({ page, openGallery, signIn, site, expectedErrors }) => {
    await signIn('mika')
    await openGallery()
    const dialog = page.getByRole('dialog')
    const list = (name: string) => dialog.getByRole('button', { name })
    // Returns an unfinished polling assertion, so the caller completes it with toBe. The attribute
    // is text, hence "true" and "false" in quotes.
    const isChosen = (name: string) => expect.poll(() => list(name).getAttribute('aria-pressed'))

    // Both the lists and the title's memberships fail to load; one retry repeats both.
    expectedErrors.push(/status of 503/)
    const removeFault = site.faults.add({ path: /^\/customlists/, status: 503 })
    await page.getByRole('button', { name: 'Добавить в список' }).click()
    await dialog.getByRole('alert').waitFor()
    removeFault()
    await list('Повторить').click()
    await isChosen('Новогодняя ночь').toBe('false')

    await list('Создать список').click()
    await page.keyboard.type('Смотреть')
    // Closes the form for the new list but not the dialog. Opening the form again must show an
    // empty field.
    await page.keyboard.press('Escape')
    await list('Создать список').click()
    expect(await dialog.getByRole('textbox').inputValue()).toBe('')
    // A name made of spaces alone must not be accepted. The next text is typed after these two
    // spaces, so the field isn't cleared in between.
    await page.keyboard.type('  ')
    expect(await list('Создать').isDisabled()).toBe(true)
    await page.keyboard.type('Смотреть летом')
    await page.keyboard.press('Enter')
    await page.getByText('Список создан и аниме добавлено').waitFor()
    await isChosen('Смотреть летом').toBe('true')

    // Keeps the change in progress long enough to see that the dialog can't be left meanwhile,
    // neither by its button nor by Escape. The steps after the release look for the lists inside
    // the same dialog.
    const releaseRequests = await holdRequests(page, '**/customlists/*/entries')
    await list('Новогодняя ночь').click()
    expect(await list('Закрыть').isDisabled()).toBe(true)
    await page.keyboard.press('Escape')
    releaseRequests()
    await page.getByText('Аниме добавлено в список').waitFor()
    await isChosen('Новогодняя ночь').toBe('true')
    // The title was put on this list when the list was created, so pressing the button takes it
    // off again.
    await list('Смотреть летом').click()
    await page.getByText('Аниме удалено из списка').waitFor()
    await isChosen('Смотреть летом').toBe('false')
  },
)

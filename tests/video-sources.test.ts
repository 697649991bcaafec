/*
 * Takes an administrator's mapping rules from the editor to what a viewer sees, then provokes a
 * conflict. Three sessions take part: a viewer who lists the dubs of an anime, and two editors who
 * open the same version of the rules. The order matters: the colleague must open the editor before
 * the first save, so that the later save is based on an outdated version.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey, openPage } from './support/journey'

const title = 'Лунная дружина пятого «Б»'
const rest = 'Голос прибоя: остальные серии'

/** The whole title, split into two seasons as its source does. */
const rules = JSON.stringify({
  cards: [
    {
      anime_id: 548,
      ranges: [
        { season: '1', first: 1, last: 26, target_first: 1 },
        { season: '2', first: 27, last: 44, target_first: 27 },
      ],
      evidence: ['https://episodes.example/548'],
    },
  ],
})

/**
 * The title alone isn't specific enough, so the item must also contain the second label.
 */
const audit = (page: Page) =>
  page.getByRole('listitem').filter({ hasText: title }).filter({ hasText: 'Основной' })

/**
 * Waits for version 1, so it only works before the first successful save; after that the test
 * opens the editor step by step.
 */
async function openRules(page: Page) {
  await openPage(page, '/admin')
  await page.getByRole('button', { name: 'Источники видео' }).click()
  await audit(page).getByRole('button', { name: 'Сопоставить серии' }).click()
  await page.getByLabel('Правила каталога (версия 1)').waitFor()
  return page.getByRole('dialog', { name: 'Привязки серий: CDNVideoHub' })
}

journey(
  'mapping rules assign videos to episodes, and simultaneous edits don’t overwrite each other',
  async ({ page, signIn, openAs, site, expectedErrors }) => {
    // The browser logs failed responses as errors: 503 comes from the fault injected below, 409
    // from the outdated save.
    expectedErrors.push(/status of (409|503)/)
    const viewer = await openAs('mika')
    const openDubs = async () => {
      await viewer.goto('/anime/548')
      await viewer.getByRole('button', { name: 'Голос прибоя' }).click()
      const dubs = viewer.getByRole('option')
      await dubs.first().waitFor()
      return dubs.allInnerTexts()
    }
    expect(await openDubs()).toContain(rest)

    await signIn('sova')
    const dialog = await openRules(page)
    const episodes = dialog.getByText(/^Серии источника/)
    // The match is an array with one element, which Number converts through its text: ['44']
    // becomes 44. No match would give 0.
    const count = Number((await episodes.innerText()).match(/\d+/))
    await episodes.click()
    // The table has one row more than the number in its summary.
    expect(await dialog.getByRole('row').count(), 'the browser’s search finds each').toBe(count + 1)
    const colleague = await openAs('sova')
    const late = await openRules(colleague)
    const save = dialog.getByRole('button', { name: 'Сохранить и проверить' })
    expect(await save.isDisabled()).toBe(true)
    // Nothing has changed: the keyboard doesn't submit the form either, and the dialog stays open.
    await save.press('Enter')
    await page.getByLabel('Правила каталога').fill(rules)
    // With unsaved text, Escape must leave the dialog open, since the next step clicks its button.
    await page.keyboard.press('Escape')
    await save.click()
    await dialog.waitFor({ state: 'detached' })
    // Once its rules are saved, the title is gone from the list as it is shown by default.
    expect(await audit(page).count()).toBe(0)
    expect(await openDubs()).not.toContain(rest)

    const text = colleague.getByLabel('Правила каталога')
    await text.fill('{"cards": []}')
    // The fault hits a single GET, so loading the current rules after the rejected save fails once
    // and the retry gets through.
    site.faults.add({ method: 'GET', path: /\/cdnvideohub\/\d+$/, status: 503, times: 1 })
    await late.getByRole('button', { name: 'Сохранить и проверить' }).click()
    // Until the current rules have loaded, the text stays and can't be submitted.
    await late.getByRole('button', { name: 'Повторить' }).waitFor()
    expect(await text.isDisabled()).toBe(true)
    // The colleague's draft survives both the conflict and the failed load.
    expect(await text.inputValue()).toBe('{"cards": []}')
    await late.getByRole('button', { name: 'Повторить' }).click()
    await expect.poll(() => text.isEnabled()).toBe(true)
    await late.getByRole('alert').getByText('закройте редактор и откройте его заново').waitFor()
    await late.getByRole('button', { name: 'Отмена' }).click()
    await colleague.getByLabel('Название аниме').fill(' дружина ')
    await colleague.getByRole('button', { name: 'Найти' }).click()
    // A page that is still moving would close the menu.
    await expect.poll(() => colleague.getByText('ZadList ID').count()).toBe(1)
    // The default list no longer shows the title, so another state has to be chosen to reach its
    // editor.
    await colleague.getByRole('button', { name: 'Состояние' }).click()
    await colleague.getByRole('menuitemradio', { name: 'Без замечаний' }).click()
    await audit(colleague).getByRole('button', { name: 'Сопоставить серии' }).click()
    await colleague.getByLabel('Правила каталога (версия 2)').waitFor()
    // Version 2 holds the first editor's rules, which proves that the outdated save changed
    // nothing.
    expect(await text.inputValue()).toBe(rules)
  },
)

import axe from 'axe-core'
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { pressControl } from './support/actions/player-controls'
import { journey } from './support/journey'
import { pageTitles } from './support/page-titles'

/** Pages that are checked in parallel in one browser. */
const parallelPages = 4
/** Some fifty pages take a minute, longer on a busy machine. */
const slowTimeout = 300_000
/** By then a page's animations have ended, also on a busy machine. */
const settleMs = 2000
const rules: axe.RunOptions = {
  runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
  rules: {
    // Labels of cards and sortable rows rephrase their visible text.
    'label-content-name-mismatch': { enabled: false },
    'heading-order': { enabled: true },
    'page-has-heading-one': { enabled: true },
  },
  resultTypes: ['violations'],
  preload: false,
}
const colorRules: axe.RunOptions = { runOnly: ['color-contrast'], resultTypes: ['violations'] }

/** Violations that remain once the page has settled: toasts move aside for new content. */
async function findLastingViolations(page: Page): Promise<string[]> {
  await page.evaluate(axe.source)
  const found = await findViolations(page)
  if (found.length === 0) return []
  await page.waitForTimeout(settleMs)
  return findViolations(page)
}

/** Axe's violations in both themes, with the elements concerned. */
async function findViolations(page: Page): Promise<string[]> {
  const violations = async (options: axe.RunOptions) => {
    const run = `axe.run({ exclude: ['iframe'] }, ${JSON.stringify(options)})`
    const { violations } = await page.evaluate<axe.AxeResults>(run)
    return violations.flatMap(({ id, nodes }) =>
      nodes.map(({ target, failureSummary }) => `${id}: ${target.join(' ')} ${failureSummary}`),
    )
  }
  const showSecondTheme = (isOn: boolean) =>
    page.evaluate((on) => document.documentElement.classList.toggle('theme-alternative', on), isOn)
  await showSecondTheme(false)
  const inFirstTheme = await violations(rules)
  await showSecondTheme(true)
  return [...inFirstTheme, ...(await violations(colorRules))]
}

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first()

/** Dialogs and menus to check: the page, how to open them, and what to wait for. */
const overlays: Record<string, [string, (page: Page) => Promise<void>]> = {
  filters: [
    '/top',
    async (page) => {
      await button(page, 'Фильтры').click()
      await page.getByRole('dialog').waitFor()
    },
  ],
  "a card's menu": [
    '/top',
    async (page) => {
      const card = page.getByRole('article').first()
      await card.hover()
      await card.locator('.list-badge').click()
      await page.getByRole('menu').waitFor()
    },
  ],
  'what a search has found': [
    '/about',
    async (page) => {
      await page.getByRole('combobox', { name: 'Поиск аниме и пользователей' }).fill('лис')
      await page.getByRole('option').first().waitFor()
    },
  ],
  'the menu of sections': [
    '/about',
    async (page) => {
      await button(page, 'Разделы').click()
      await page.getByRole('menu').waitFor()
    },
  ],
  "a post's comments": [
    '/feed',
    async (page) => {
      await button(page, 'Комментарии').click()
      await page.getByRole('dialog').waitFor()
    },
  ],
  notifications: [
    '/about',
    async (page) => {
      await button(page, /^Уведомления/).click()
      await page.getByRole('dialog').waitFor()
    },
  ],
  'the choice of an episode': [
    '/anime/402',
    async (page) => {
      await button(page, /^Серия/).click()
      await page.getByRole('listbox').waitFor()
    },
  ],
  "the player's settings": [
    '/anime/402',
    async (page) => {
      await button(page, 'Начать просмотр').click()
      await pressControl(page, 'Настройки плеера')
      await page.getByRole('menu').waitFor()
    },
  ],
}

journey(
  'axe finds no violations on any page, menu or dialog',
  async ({ openAs, expectedErrors }) => {
    // Some example addresses don't exist, and on a busy machine axe runs before the page's pictures have loaded.
    expectedErrors.push(/status of 404/, /preloaded using link preload but not used/)
    const first = await openAs('sova')
    const visits = [
      ...Object.entries(overlays).map(([name, [path, open]]) => ({ name, path, open })),
      ...Object.keys(pageTitles).map((path) => ({ name: path, path, open: undefined })),
    ]
    const found: Record<string, string[]> = {}
    async function visit(): Promise<void> {
      const page = await first.context().newPage()
      // Elements that are still fading in have less contrast.
      await page.emulateMedia({ reducedMotion: 'reduce' })
      for (let next = visits.shift(); next; next = visits.shift()) {
        await page.goto(next.path)
        await page.locator('html[data-ready]').waitFor({ state: 'attached' })
        await page.locator('h1').first().waitFor({ state: 'attached' })
        await next.open?.(page)
        const violations = await findLastingViolations(page)
        if (violations.length > 0) found[next.name] = violations
      }
      await page.close()
    }
    await Promise.all(Array.from({ length: parallelPages }, visit))
    expect(found).toEqual({})
  },
  slowTimeout,
)

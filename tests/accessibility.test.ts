import axe from 'axe-core'
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './journey'
import { titles } from './page-titles'

const themes = ['default', 'theme-alternative']
/** Pages of one browser that are looked at side by side. */
const pagesAtOnce = 4

/** What axe complains of on a page as it stands, with the elements that it means. */
async function faults(page: Page): Promise<string[]> {
  await page.evaluate(axe.source)
  const { violations } = await page.evaluate(() => window.axe.run())
  return violations.flatMap(({ id, nodes }) =>
    nodes.map((node) => `${id}: ${node.target.join(' ')} ${node.failureSummary}`),
  )
}

for (const theme of themes) {
  journey(`every address can be read and used by everybody: ${theme}`, async ({ meet, expected }) => {
    expected.push(/status of 40[34]/)
    const first = await meet('sova')
    const context = first.context()
    await context.addInitScript((name) => localStorage.setItem('vantik-theme', name), theme)
    const left = Object.keys(titles)
    const found: Record<string, string[]> = {}
    async function visit(): Promise<void> {
      const page = await context.newPage()
      // What still fades in has less contrast than it will have.
      await page.emulateMedia({ reducedMotion: 'reduce' })
      for (let path = left.shift(); path !== undefined; path = left.shift()) {
        await page.goto(path, { waitUntil: 'networkidle' })
        await page.getByRole('heading').first().waitFor()
        const complaints = await faults(page)
        if (complaints.length > 0) found[path] = complaints
      }
    }
    await Promise.all(Array.from({ length: pagesAtOnce }, visit))
    expect(found).toEqual({})
  })
}

import { developmentJourney } from '../support/journey'

const sheet = '/tests/kit-sheet/index.html'
const server = new URL('../../dist/development/site/sheet.js', import.meta.url).href

/** Opens the gallery as the server would render it, so that hydration mismatches show in the console. */
export const kitJourney = developmentJourney.extend<{
  openSheet: (search?: string) => Promise<void>
}>({
  openSheet: async ({ page, open, site }, use) => {
    const { renderSheet } = (await import(/* @vite-ignore */ server)) as {
      renderSheet: (origin: string) => string
    }
    await page.route(`**${sheet}*`, async (route) => {
      const response = await route.fetch()
      const document = await response.text()
      await route.fulfill({
        response,
        body: document.replace('<!--app-->', () => renderSheet(site.origin)),
      })
    })
    await use((search = '') => open(sheet + search))
  },
})

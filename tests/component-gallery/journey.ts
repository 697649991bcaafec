import { developmentJourney } from '../support/journey'

const sheet = '/tests/component-gallery/index.html'
const server = new URL('../../dist/development/site/sheet.js', import.meta.url).href

/** Opens the sheet as the server would send it, so that the console tells of unlike markup. */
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

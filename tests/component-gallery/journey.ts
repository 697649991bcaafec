import { developmentJourney } from '../support/journey'

const galleryPage = '/tests/component-gallery/index.html'
const server = new URL('../../dist/development/site/sheet.js', import.meta.url).href

/** Opens the gallery as the server would render it, so that hydration mismatches show in the console. */
export const kitJourney = developmentJourney.extend<{
  openGallery: (search?: string) => Promise<void>
}>({
  openGallery: async ({ page, open, site }, use) => {
    const { renderGallery } = (await import(/* @vite-ignore */ server)) as {
      renderGallery: (origin: string) => string
    }
    await page.route(`**${galleryPage}*`, async (route) => {
      const response = await route.fetch()
      const document = await response.text()
      await route.fulfill({
        response,
        body: document.replace('<!--app-->', () => renderGallery(site.origin)),
      })
    })
    await use((search = '') => open(galleryPage + search))
  },
})

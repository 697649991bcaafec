/*
 * Opens the component gallery in a browser and checks that neither theme scrolls sideways at a
 * wide or a narrow width, and that a picture picks the right file from its srcset.
 */
import { expect } from 'vitest'
import { kitJourney } from './component-gallery/journey'

kitJourney(
  'every component renders on the server and hydrates, in both themes',
  async ({ page, openGallery }) => {
    for (const search of ['', '?alternative']) {
      await openGallery(search)
      for (const width of [1440, 390]) {
        await page.setViewportSize({ width, height: 900 })
        const overflow = await page.evaluate(() => document.documentElement.scrollWidth)
        expect(overflow, `sideways scrolling at ${width} px`).toBe(width)
      }
    }
  },
)

kitJourney(
  'a picture loads the smallest file that fills its box',
  async ({ page, openGallery }) => {
    await openGallery()
    const cover = page.locator('.tile img[srcset]').first()
    await cover.scrollIntoViewIfNeeded()
    await page.waitForFunction(
      (image) => image?.getAttribute('data-image-state') === 'loaded',
      await cover.elementHandle(),
    )
    const drawn = await cover.evaluate((image: HTMLImageElement) => ({
      box: image.clientWidth,
      sizes: image.sizes,
      candidates: image.srcset.split(', ').map((candidate) => candidate.split(' ')),
      chosen: new URL(image.currentSrc).pathname,
    }))
    // The box width is a whole number while sizes may have a fraction, so a difference below half
    // a pixel passes.
    expect(Number.parseFloat(drawn.sizes)).toBeCloseTo(drawn.box, 0)
    // Takes the first match, so the candidates must be listed from narrow to wide. For a box of
    // 200 px, widths of 150, 300 and 600 give 300.
    const enough = drawn.candidates.find(
      ([, width]) => Number.parseInt(width ?? '', 10) >= drawn.box,
    )
    expect(drawn.chosen).toBe(enough?.[0])
  },
)

import { gzipSync } from 'node:zlib'
import type { Page } from 'playwright-core'
import { desktop, longestTask, measureSite, open, phone, slowDown } from '../measure-site'

const slowdown = 4

/** How soon the site can be seen and used, and whether it then stays still and smooth. */
export function measure() {
  return measureSite(async (visit) => [
    {
      figure: 'home: script before it can be used',
      value: await visit(desktop, scriptOfHomePage),
      unit: 'kB gzip',
      budget: 170,
    },
    {
      figure: 'home: largest picture on a phone, processor slowed 4 times',
      value: await quietest(() => visit(phone, timeToLargestPicture)),
      unit: 'ms',
    },
    {
      figure: 'home: layout shift of a guest, phone',
      value: await visit(phone, (page) => layoutShift(page, '/')),
      unit: '',
      budget: 0.02,
    },
    {
      figure: 'home: layout shift of a guest, desktop',
      value: await visit(desktop, (page) => layoutShift(page, '/')),
      unit: '',
      budget: 0.02,
    },
    {
      figure: 'list: layout shift of a guest, desktop',
      value: await visit(desktop, (page) => layoutShift(page, '/new')),
      unit: '',
      budget: 0.02,
    },
    {
      figure: 'list of 200 cards: longest task while scrolling, processor slowed 4 times',
      value: await quietest(() => visit(phone, longestTaskOnLongList)),
      unit: 'ms',
      budget: 50,
    },
    {
      figure: 'anime page: script that it adds to the home page',
      value: await visit(desktop, scriptOfAnimePage),
      unit: 'kB gzip',
      budget: 60,
    },
  ])
}

/** Times depend on whatever else the machine does; the least of three is nearest to the page's own. */
async function quietest(take: () => Promise<number>): Promise<number> {
  return Math.min(await take(), await take(), await take())
}

/** Every script that a page's document names: all that it needs to answer. Menus, toasts and the like come later. */
async function scriptsOf(page: Page, path: string): Promise<Map<string, number>> {
  const document = await (await page.request.get(path)).text()
  const names = new Set(document.match(/\/assets\/[\w-]+\.js/g))
  const sizes = [...names].map(async (name): Promise<[string, number]> => {
    const file = await page.request.get(name)
    return [name, gzipSync(await file.body(), { level: 9 }).length]
  })
  return new Map(await Promise.all(sizes))
}

const kilobytes = (sizes: Iterable<number>) =>
  Number((Array.from(sizes).reduce((sum, size) => sum + size, 0) / 1000).toFixed(1))

async function scriptOfHomePage(page: Page): Promise<number> {
  return kilobytes((await scriptsOf(page, '/')).values())
}

async function scriptOfAnimePage(page: Page): Promise<number> {
  await open(page, '/')
  const path = await page.getByRole('link', { name: 'Смотреть' }).getAttribute('href')
  const known = await scriptsOf(page, '/')
  const scripts = await scriptsOf(page, path ?? '')
  return kilobytes([...scripts].flatMap(([name, size]) => (known.has(name) ? [] : size)))
}

async function timeToLargestPicture(page: Page): Promise<number> {
  await slowDown(page, { processor: slowdown })
  await open(page, '/')
  await page.waitForTimeout(1000)
  return page.evaluate(() => Math.round(window.seen.largestPicture))
}

/** From the first byte to the end of the page, read without haste. */
async function layoutShift(page: Page, path: string): Promise<number> {
  await open(page, path)
  await page.waitForTimeout(1000)
  await page.evaluate(scrollPast, 'footer')
  return page.evaluate(() => Number(window.seen.layoutShift.toFixed(3)))
}

/** Scrolls down until the last element that the selector finds has come into view. */
function scrollPast(selector: string): Promise<void> {
  return new Promise((resolve) => {
    const step = () => {
      scrollBy(0, 40)
      const last = [...document.querySelectorAll(selector)].at(-1)
      if (last && last.getBoundingClientRect().top < innerHeight) resolve()
      else requestAnimationFrame(step)
    }
    step()
  })
}

/** Follows a list for 200 cards, with all the pages that load on the way. */
async function longestTaskOnLongList(page: Page): Promise<number> {
  await open(page, '/top')
  await page.waitForTimeout(1000)
  await slowDown(page, { processor: slowdown })
  return longestTask(page, () => page.evaluate(scrollPast, 'main li:nth-child(200)'))
}

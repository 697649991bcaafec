/*
 * Loads pages in a browser and returns rows with a figure, its value and, for most, a budget. The
 * `visit` callback from `measureSite` runs one measurement on a page for the given device. Script
 * sizes come from requests whose bodies are compressed here in Node, while layout shift and
 * picture times are read from `window.metrics` after the page has loaded. Functions handed to
 * `page.evaluate` run in the browser, so they can't refer to anything in this module's scope.
 */
import { gzipSync } from 'node:zlib'
import type { Page } from 'playwright-core'
import { desktop, longestTask, measureSite, open, phone, throttle } from '../measure-site'

const cpuSlowdown = 4

/** Loading, layout shift and scrolling of the home page and of long lists. */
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
      value: await fastestOfThree(() => visit(phone, timeToLargestImage)),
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
      value: await fastestOfThree(() => visit(phone, longestTaskOnLongList)),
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

/** The fastest of three runs is influenced least by other processes on the machine. */
async function fastestOfThree(measure: () => Promise<number>): Promise<number> {
  // Each call is awaited before the next one starts, so the three runs never compete with each
  // other for the processor.
  return Math.min(await measure(), await measure(), await measure())
}

/** The scripts that the document links, by URL: all that the page needs to be interactive, without lazy chunks. */
async function scriptsOf(page: Page, path: string): Promise<Map<string, number>> {
  const document = await (await page.request.get(path)).text()
  // The set counts a file once even if the HTML names it twice, for example as a preload and as a
  // script. Without any match, `match` returns null, which gives an empty set and a size of 0.
  const names = new Set(document.match(/\/assets\/[\w-]+\.js/g))
  const sizes = [...names].map(async (name): Promise<[string, number]> => {
    const file = await page.request.get(name)
    return [name, gzipSync(await file.body(), { level: 9 }).length]
  })
  return new Map(await Promise.all(sizes))
}

/**
 * A kilobyte is 1000 bytes here, and the sum is rounded to one decimal: 123,456 bytes become
 * 123.5.
 */
const kilobytes = (sizes: Iterable<number>) =>
  Number((Array.from(sizes).reduce((sum, size) => sum + size, 0) / 1000).toFixed(1))

async function scriptOfHomePage(page: Page): Promise<number> {
  return kilobytes((await scriptsOf(page, '/')).values())
}

async function scriptOfAnimePage(page: Page): Promise<number> {
  await open(page, '/')
  const path = await page.getByRole('link', { name: 'Смотреть' }).getAttribute('href')
  const homeScripts = await scriptsOf(page, '/')
  const scripts = await scriptsOf(page, path ?? '')
  // Only what a visitor coming from the home page still has to fetch counts: if home links a and
  // b, and the anime page b and c, the result is the size of c.
  return kilobytes([...scripts].flatMap(([name, size]) => (homeScripts.has(name) ? [] : size)))
}

async function timeToLargestImage(page: Page): Promise<number> {
  // Throttling starts before the page opens, so that loading itself is slowed.
  await throttle(page, { cpuSlowdown })
  await open(page, '/')
  await page.waitForTimeout(1000)
  return page.evaluate(() => Math.round(window.metrics.largestImage))
}

/** While loading the page and scrolling through it slowly. */
async function layoutShift(page: Page, path: string): Promise<number> {
  await open(page, path)
  await page.waitForTimeout(1000)
  await page.evaluate(scrollUntilVisible, 'footer')
  return page.evaluate(() => Number(window.metrics.layoutShift.toFixed(3)))
}

/** Scrolls down until the last element that matches the selector is visible. */
function scrollUntilVisible(selector: string): Promise<void> {
  return new Promise((resolve) => {
    const step = () => {
      scrollBy(0, 40)
      // Looked up again in every frame, because an infinite list adds elements during the scroll.
      // Until the 200th card exists there is no match and scrolling goes on; the promise only
      // resolves once a match has its top edge above the bottom of the window.
      const last = [...document.querySelectorAll(selector)].at(-1)
      if (last && last.getBoundingClientRect().top < innerHeight) resolve()
      else requestAnimationFrame(step)
    }
    step()
  })
}

/** Scrolls an infinite list to its 200th card. */
async function longestTaskOnLongList(page: Page): Promise<number> {
  await open(page, '/top')
  await page.waitForTimeout(1000)
  // Throttled only after loading, so that the figure covers the scrolling and not the start of the
  // page.
  await throttle(page, { cpuSlowdown })
  return longestTask(page, () => page.evaluate(scrollUntilVisible, 'main li:nth-child(200)'))
}

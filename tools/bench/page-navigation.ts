import type { Page } from 'playwright-core'
import { signInAs } from '../../tests/support/sign-in'
import { measureSite, median, open, phone, repeat, slowDown } from '../measure-site'

const farAway = { latency: 100 }
/** How long a finger rests on what it taps, in milliseconds. */
const tapTime = 80

interface Way {
  /** A guest without it. */
  viewer?: string
  /** What opens the menu that the link stands in. */
  menu?: string
  link: string
  /** Nothing but the new page has it. */
  content: string
  budget: number
}

const menu = 'header [aria-controls]'
const film = { link: '.hero a[href^="/anime/"]', content: 'video', budget: 800 }

const ways: Record<string, Way> = {
  'a card to the title': {
    link: 'main article .card-link',
    content: '.anime-main section p',
    budget: 300,
  },
  '«Все» to the list': {
    link: 'main a[href="/top"]',
    content: '.page-top ~ * article',
    budget: 300,
  },
  'the menu to the themes': {
    menu,
    link: 'nav a[href="/themes"]',
    content: 'main .topic',
    budget: 300,
  },
  'the menu to the feed': {
    viewer: 'mika',
    menu,
    link: 'nav a[href="/feed"]',
    content: '.feed .post',
    budget: 300,
  },
  '«Смотреть» to the first frame': film,
  '«Смотреть» to the first frame, signed in': { ...film, viewer: 'mika' },
}

/** How soon the next page follows a tap when the site is far away. */
export function measure() {
  return measureSite(async (visit) => {
    const rows = []
    for (const [name, way] of Object.entries(ways)) {
      const times = await repeat(() => visit(phone, (page) => follow(page, way)))
      rows.push({
        figure: `${farAway.latency} ms away: from ${name}`,
        value: median(times),
        unit: 'ms',
        budget: way.budget,
      })
    }
    return rows
  })
}

async function follow(page: Page, { viewer, menu, link, content }: Way): Promise<number> {
  if (viewer) await signInAs(page.context(), viewer)
  await open(page, '/')
  await page.waitForLoadState('networkidle')
  await slowDown(page, farAway)
  if (menu) await page.locator(menu).tap()
  const target = page.locator(link).first()
  await target.scrollIntoViewIfNeeded()
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {}
  const touch = { x: x + width / 2, y: y + height / 2 }
  const time = page.evaluate(timeFromClick, content)
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [touch] })
  await page.waitForTimeout(tapTime)
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  return time
}

/** Runs in the page: from the next click until something is there; a film, when it shows its first picture. */
function timeFromClick(selector: string): Promise<number> {
  return new Promise((resolve) => {
    const isThere = (element: Element | null) =>
      element instanceof HTMLVideoElement ? element.readyState >= 2 : element !== null
    const wait = () => {
      const start = performance.now()
      const look = () => {
        if (isThere(document.querySelector(selector))) resolve(performance.now() - start)
        else requestAnimationFrame(look)
      }
      look()
    }
    addEventListener('click', wait, { capture: true, once: true })
  })
}

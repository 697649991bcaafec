import type { Page } from 'playwright-core'
import { signInAs } from '../../tests/support/sign-in'
import { measureSite, median, open, phone, repeat, throttle } from '../measure-site'

const network = { latency: 100 }
/** How long a finger touches the screen during a tap, in milliseconds. */
const tapDurationMs = 80

interface Navigation {
  /** Signed in as this user, or else a guest. */
  viewer?: string
  /** The button of the menu that contains the link. */
  menu?: string
  link: string
  /** An element that only the new page has. */
  content: string
  budget: number
}

const menu = 'header [aria-controls]'
const watchLink = { link: '.hero a[href^="/anime/"]', content: 'video', budget: 800 }

const navigations: Record<string, Navigation> = {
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
  '«Смотреть» to the first frame': watchLink,
  '«Смотреть» to the first frame, signed in': { ...watchLink, viewer: 'mika' },
}

/** The time from a tap on a link to the next page's content, with 100 ms of network latency. */
export function measure() {
  return measureSite(async (visit) => {
    const rows = []
    for (const [name, navigation] of Object.entries(navigations)) {
      const times = await repeat(() => visit(phone, (page) => measureNavigation(page, navigation)))
      rows.push({
        figure: `${network.latency} ms away: from ${name}`,
        value: median(times),
        unit: 'ms',
        budget: navigation.budget,
      })
    }
    return rows
  })
}

async function measureNavigation(
  page: Page,
  { viewer, menu, link, content }: Navigation,
): Promise<number> {
  if (viewer) await signInAs(page.context(), viewer)
  await open(page, '/')
  await page.waitForLoadState('networkidle')
  await throttle(page, network)
  if (menu) await page.locator(menu).tap()
  const target = page.locator(link).first()
  await target.scrollIntoViewIfNeeded()
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {}
  const touch = { x: x + width / 2, y: y + height / 2 }
  const time = page.evaluate(timeFromClick, content)
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [touch] })
  await page.waitForTimeout(tapDurationMs)
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  return time
}

/** Runs in the page: the time from the next click until an element exists, or until a video shows its first frame. */
function timeFromClick(selector: string): Promise<number> {
  return new Promise((resolve) => {
    const isShown = (element: Element | null) =>
      element instanceof HTMLVideoElement ? element.readyState >= 2 : element !== null
    const startTimer = () => {
      const start = performance.now()
      const check = () => {
        if (isShown(document.querySelector(selector))) resolve(performance.now() - start)
        else requestAnimationFrame(check)
      }
      check()
    }
    addEventListener('click', startTimer, { capture: true, once: true })
  })
}

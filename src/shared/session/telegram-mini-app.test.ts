/*
 * Imports the module anew for each simulated page, because it reads the launch parameters once,
 * while loading. openPage stubs the window, the location and the storage and returns what the
 * module makes of them. Passing the storage of one page to the next stands for a reload.
 */
import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => vi.unstubAllGlobals())

const data = 'user=%7B%22id%22%3A1%7D&hash=ab'
/**
 * The data is encoded because it contains its own "&" and "=". Unencoded, its hash would become a
 * separate launch parameter.
 */
const launch = `#tgWebAppData=${encodeURIComponent(data)}&tgWebAppVersion=8.0&tgWebAppPlatform=android&tgWebAppThemeParams=%7B%7D`

async function openPage(url: string, globals: object, storage = new Map()) {
  vi.resetModules()
  // Equal values mean a page outside a frame; a test passes top: 2 to simulate a frame.
  const page = { self: 1, top: 1, ...globals }
  vi.stubGlobal('window', page)
  vi.stubGlobal('location', { href: `https://site.invalid/${url}` })
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => storage.get(key) ?? null,
    setItem: (key: string, value: string) => storage.set(key, value),
  })
  const { isTelegramMiniApp, launchParameters, miniAppInitData } = await import(
    './telegram-mini-app'
  )
  const version = launchParameters?.get('tgWebAppVersion')
  return { inside: isTelegramMiniApp(), data: miniAppInitData(), version, storage }
}

test('Telegram is detected by its parameters and globals, also after a reload', async () => {
  const app = { TelegramWebviewProxy: {} }
  const first = await openPage(`feed?tab=new${launch}`, app)
  expect(first).toMatchObject({ inside: true, data })
  expect(await openPage('top', app, first.storage)).toMatchObject({ inside: true, data })
  expect(await openPage(launch, { top: 2 })).toMatchObject({ inside: true, data })
})

test('Telegram’s parameters are ignored outside Telegram', async () => {
  expect(await openPage(launch, {})).toMatchObject({ inside: false, data: null })
  expect(await openPage('feed', { TelegramWebviewProxy: {} })).toMatchObject({ inside: false })
})

// Any bot can open the site with a forged link. Telegram appends the real data.
test.each([
  '?tgWebAppData=stranger',
  '?tgWebApp%44ata=stranger',
  '#tgWebAppData=stranger',
  '#/feed?tgWebAppData=stranger&tgWebAppData=stranger',
  '?tgWebAppData=stranger#tgWebAppData=stranger&tgWebAppVersion=none&tgWebAppPlatform=none',
])('forged data in the link %s is ignored', async (link) => {
  const app = { TelegramWebviewProxy: {} }
  // A link that already has a fragment is tried with the real parameters appended after "#" and
  // after "&", since the parser treats both as separators.
  const joined = link.includes('#') ? [launch, launch.replace('#', '&')] : [launch]
  for (const own of joined) {
    const first = await openPage(link + own, app)
    expect(first.data).toBe(data)
    expect(first.version).toBe('8.0')
    expect((await openPage('top', app, first.storage)).data).toBe(data)
  }
})

/*
 * Drives a real browser and plain requests against the site to check framing, injected scripts,
 * headers, compression and caching, and then against a deployment set up beside it.
 * `deploymentJourney` adds that deployment as a fixture: it has one release before the test body
 * starts and is stopped after the pages have closed. Its tests change the running deployment step
 * by step, with a new release, removed files, another API handler or a stopped page process, and
 * watch what an open or a new page does. Console errors that a test provokes have to be pushed to
 * `expectedErrors` before the step that causes them.
 */
import { expect } from 'vitest'
import { chunkUrl } from './support/built-chunks'
import { type Deployment, deploy, headersOf } from './support/deployment'
import { gameFrame } from './support/game/game-host'
import { journey, openPage } from './support/journey'

const otherSite = 'http://elsewhere.example/'

journey(
  'other sites can’t frame the site or inject scripts',
  async ({ page, site, expectedErrors, open }) => {
    // The first pattern belongs to the blocked frame, the second to the script slipped into the
    // page further down.
    expectedErrors.push(/frame-ancestors|inline script/)
    const body = `<iframe src="${site.origin}/about"></iframe>`
    await page.route(otherSite, (route) => route.fulfill({ contentType: 'text/html', body }))
    await page.goto(otherSite)
    // Index 0 is the main frame, so 1 is the iframe. Chrome replaces a refused frame with its own
    // error page, and the optional chaining lets the poll go on until the frame exists.
    await expect.poll(() => page.frames()[1]?.url()).toMatch(/^chrome-error:/)

    await page.route('/about', async (route) => {
      const response = await route.fetch()
      const text = await response.text()
      // Passing `response` keeps the status and headers of the real answer, so the page arrives
      // with its own policy and differs by the added script alone. Without those headers nothing
      // would stop the script.
      await route.fulfill({
        response,
        body: text.replace('<head>', '<head><script>slipped = true</script>'),
      })
    })
    await open('/about')
    // Had the script run, its assignment would have created a global. `typeof` yields 'undefined'
    // for a name that doesn't exist, where reading it would throw.
    expect(await page.evaluate('typeof slipped')).toBe('undefined')
  },
)

journey('files have the headers that the README prescribes', async ({ page }) => {
  const main = chunkUrl('index.html')
  for (const path of [main, '/runtime-error.html', '/downloads/Vantik.apk', '/mobile-updates/x']) {
    const named = Object.entries(headersOf(path))
    // A path without prescribed headers would otherwise pass with nothing compared.
    expect(named, path).not.toEqual([])
    const sent = (await page.request.get(path)).headers()
    // Playwright reports header names in lower case. A sent value may hold more than the
    // prescribed one.
    for (const [name, value] of named) expect(sent[name.toLowerCase()], path).toContain(value)
  }
})

journey('text is compressed, videos are not', async ({ page }) => {
  // A missing header becomes 'none', so an uncompressed answer is compared like the others.
  const encodingOf = async (path: string, headers = {}) => {
    const response = await page.request.get(path, { headers })
    return response.headers()['content-encoding'] ?? 'none'
  }
  expect(await encodingOf('/')).toBe('br')
  expect(await encodingOf('/api/v1/anime/101')).toBe('gzip')
  expect(await encodingOf('/media/film-720.mp4', { Range: 'bytes=0-99' })).toBe('none')
})

journey('the browser caches nothing that refers to files of an old release', async ({ page }) => {
  // The listener can't wait for a header, so it collects promises that are awaited together at the
  // end.
  const kept: Promise<string>[] = []
  page.on('response', (response) => {
    const { pathname } = new URL(response.url())
    const namesOtherFiles = ['document', 'script', 'stylesheet'].includes(
      response.request().resourceType(),
    )
    // What is left is the page itself. A script or stylesheet from outside /assets/ would add an
    // entry and fail the test, whatever its caching rule.
    if (!namesOtherFiles || pathname.startsWith('/assets/')) return
    kept.push(response.headerValue('cache-control').then((rule) => `${pathname}: ${rule}`))
  })
  await page.goto('/games/hollow-reaver')
  await gameFrame(page)
  expect(await Promise.all(kept)).toEqual(['/games/hollow-reaver: no-cache'])
})

const deploymentJourney = journey.extend<{ deployment: Deployment }>({
  // Code after `use` runs once the test is over. Pages close first, including those the test
  // opened itself, so none still sends requests to a deployment that is stopping.
  deployment: async ({ site, context }, use) => {
    const deployment = await deploy(site)
    await deployment.release()
    await use(deployment)
    for (const page of context.pages()) await page.close()
    await deployment.stop()
  },
})

deploymentJourney(
  'a deployment’s pages show the same as the local site’s',
  async ({ page, site, deployment }) => {
    const streamer = '/streamers/57ea3e75-0000-4000-8000-000000000001'
    const read = async (address: string) => {
      const response = await page.request.get(address)
      // Without a match `json` stays undefined and so does `data`, which means a page lacking the
      // script equals only another that lacks it.
      const [, json] = /id="page-bootstrap"[^>]*>(.*?)<\/script>/.exec(await response.text()) ?? []
      // The local site allows one more script.
      const policy = response.headers()['content-security-policy']?.replaceAll(/ 'sha256-.+?'/g, '')
      return { status: response.status(), policy, data: json && JSON.parse(json).data }
    }
    for (const path of [
      '/',
      '/about',
      '/new?page=2',
      '/new-episodes',
      '/genre/Action',
      '/themes',
      '/years',
      '/anime/101',
      '/anime/101/similar',
      '/streamers',
      `${streamer}/anime/102`,
      '/login',
      '/games',
      '/nowhere',
      '/top?page=99',
      '/years/1971',
      '/anime/99999',
      `${streamer}/anime/5`,
    ]) {
      expect(await read(deployment.origin + path), path).toEqual(await read(site.origin + path))
    }
  },
)

deploymentJourney(
  'a release leaves open pages theirs, until its files are the only ones',
  async ({ page, context, deployment, expectedErrors }) => {
    expectedErrors.push(/status of 404/)
    // Files of the second release carry this prefix, so the count tells which release a page was
    // loaded from.
    const newScripts = 'script[src^="/assets/next-"]'
    // Waits for the heading, because scripts counted right after the click would still be those of
    // the previous view.
    const go = async (name: string) => {
      await page.getByRole('contentinfo').getByRole('link', { name }).click()
      await page.getByRole('heading', { level: 1, name }).waitFor()
    }
    await openPage(page, deployment.origin)
    await deployment.release('next-')
    await go('О проекте')
    expect(await page.locator(newScripts).count()).toBe(0)

    const visitor = await context.newPage()
    await openPage(visitor, deployment.origin)
    expect(await visitor.locator(newScripts).count()).toBe(1)

    await deployment.removeOldFiles()
    await go('Правообладателям')
    // The page was opened under the first release and had none of these scripts until now. One
    // shows that it has moved to the new release by following a link.
    expect(await page.locator(newScripts).count()).toBe(1)
  },
)

deploymentJourney(
  'pages come while the API is down or newer than they are, and without the process that draws them',
  async ({ page, site, deployment, expectedErrors }) => {
    expectedErrors.push(/status of 50[23]/)
    const statusOf = async (path: string) =>
      (await page.request.get(deployment.origin + path)).status()
    // Passes requests on to the real API but sets `popularity` to 1 in each reply, so the data no
    // longer agrees with what the pages expect.
    deployment.api = async (request) => {
      const reply = await site.fetch(request)
      return Response.json({ ...(await reply.json()), popularity: 1 })
    }
    expect(await statusOf('/anime/101')).toBe(503)

    deployment.api = () => new Response('', { status: 502 })
    expect(await statusOf('/about')).toBe(200)
    // `goto` resolves for error statuses too, so the status can be checked and the same page used
    // for recovery.
    expect((await page.goto(`${deployment.origin}/themes`))?.status()).toBe(503)
    const revalidate = page.getByRole('button', { name: 'Повторить проверку' })
    await revalidate.waitFor()
    // The API has to be back before the buttons are pressed. The page then recovers without being
    // loaded again.
    deployment.api = site.fetch
    await revalidate.click()
    await page.getByRole('button', { name: 'Повторить' }).click()
    const theme = page.getByRole('main').getByRole('link', { name: /^Попаданцы/ })
    await theme.waitFor()

    await deployment.stopPages()
    // The document comes with a 502, yet the theme list appears, so this answer is enough for the
    // browser to draw the page itself.
    expect((await page.goto(`${deployment.origin}/themes`))?.status()).toBe(502)
    await theme.waitFor()
  },
)

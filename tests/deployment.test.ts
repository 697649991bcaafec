import { readFile } from 'node:fs/promises'
import { expect } from 'vitest'
import { gameIn } from './game-host'
import { journey } from './journey'

const elsewhere = 'http://elsewhere.example/'

journey(
  'nobody lays a page of their own around the site, or a script into it',
  async ({ page, site, expected, open }) => {
    expected.push(/frame-ancestors|inline script/)
    const body = `<iframe src="${site.origin}/about"></iframe>`
    await page.route(elsewhere, (route) => route.fulfill({ contentType: 'text/html', body }))
    await page.goto(elsewhere)
    await expect.poll(() => page.frames()[1]?.url()).toMatch(/^chrome-error:/)

    await page.route('/about', async (route) => {
      const response = await route.fetch()
      const text = await response.text()
      await route.fulfill({
        response,
        body: text.replace('<head>', '<head><script>slipped = true</script>'),
      })
    })
    await open('/about')
    expect(await page.evaluate('typeof slipped')).toBe('undefined')
  },
)

journey('pages are sent with the headers that the README names', async ({ page }) => {
  const readme = await readFile('README.md', 'utf8')
  const lines = [...readme.matchAll(/^([\w-]+): (.+)$/gm)]
  const start = (await page.request.get('/')).headers()
  for (const [, name = '', value = ''] of lines) {
    const sent = start[name.toLowerCase()]?.split(/;? /)
    // The local site serves a Cast script of its own.
    const named = value.replace(' https://www.gstatic.com', '').split(/;? /)
    expect(sent, name).toEqual(expect.arrayContaining(named))
  }
})

journey('text travels compressed, and films as they are', async ({ page }) => {
  const encodingOf = async (path: string, headers = {}) => {
    const response = await page.request.get(path, { headers })
    return response.headers()['content-encoding'] ?? 'none'
  }
  expect(await encodingOf('/')).toBe('br')
  expect(await encodingOf('/api/v1/anime/101')).toBe('gzip')
  expect(await encodingOf('/media/film-720.mp4', { Range: 'bytes=0-99' })).toBe('none')
})

journey('a browser keeps nothing that names what the next release takes away', async ({ page }) => {
  const kept: Promise<string>[] = []
  page.on('response', (response) => {
    const { pathname } = new URL(response.url())
    const namesOthers = ['document', 'script', 'stylesheet'].includes(
      response.request().resourceType(),
    )
    if (!namesOthers || pathname.startsWith('/assets/')) return
    kept.push(response.headerValue('cache-control').then((rule) => `${pathname}: ${rule}`))
  })
  await page.goto('/games/hollow-reaver')
  await gameIn(page)
  expect(await Promise.all(kept)).toEqual(['/games/hollow-reaver: no-cache'])
})

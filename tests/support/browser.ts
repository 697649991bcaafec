import { execFileSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { createRequire } from 'node:module'
import { delimiter, join } from 'node:path'
import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  interface ProvidedContext {
    browser: string
  }
}

const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome']

function findInstalled(): string | undefined {
  const positions = (process.env['PATH'] ?? '').split(delimiter)
  for (const file of names.flatMap((name) => positions.map((position) => join(position, name)))) {
    try {
      accessSync(file, constants.X_OK)
      return file
    } catch {}
  }
  return undefined
}

function install(): string {
  try {
    const options = { stdio: 'ignore' } as const
    execFileSync('apt-get', ['update'], options)
    execFileSync('apt-get', ['install', '--yes', 'chromium-headless-shell'], options)
    const installed = findInstalled()
    if (installed) return installed
  } catch {}
  try {
    const playwright = join(createRequire(import.meta.url).resolve('playwright-core'), '../cli.js')
    execFileSync(process.execPath, [playwright, 'install', '--only-shell', 'chromium'])
    // Playwright finds its installed browsers itself; the path that it reports is that of the headed one.
    return ''
  } catch {
    throw new Error('The journeys need Chromium: install it, or name its file in CHROMIUM.')
  }
}

export function browserFile(): string {
  return process.env['CHROMIUM'] || findInstalled() || install()
}

/** One browser serves the whole run; each test file connects to it. */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const browser = await chromium.launchServer({
    executablePath: browserFile(),
    args: [
      '--disable-quic',
      // Chrome partitions the cache of frames by origin; plain Chromium needs a flag for that.
      '--enable-features=SplitCacheByNetworkIsolationKey',
      // As on a phone, a page and its frames share one process. Tests can't intercept the requests of a frame in
      // another process.
      '--disable-site-isolation-trials',
    ],
  })
  project.provide('browser', browser.wsEndpoint())
  return () => browser.close()
}

/*
 * Prepares the browser for the whole test run and cleans up after it. The setup starts a small
 * local host for the Cast script, launches Chromium with arguments that lead to this host, and
 * provides the browser's WebSocket address to the tests. The executable comes from the CHROMIUM
 * variable, from a directory in PATH or from an installation, in that order.
 */
import { execFileSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { createRequire } from 'node:module'
import type { AddressInfo } from 'node:net'
import { delimiter, join } from 'node:path'
import { serve } from '@hono/node-server'
import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { television } from '../site/video/television'

declare module 'vitest' {
  interface ProvidedContext {
    browser: string
  }
}

const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome']

/**
 * Tries one name in all directories before the next name, so a headless shell late in PATH wins
 * over a full Chromium at its beginning.
 */
function onPath(): string | undefined {
  const places = (process.env['PATH'] ?? '').split(delimiter)
  for (const file of names.flatMap((name) => places.map((place) => join(place, name)))) {
    try {
      // Throws if the file is missing or can't be executed; the empty catch then moves on to the
      // next candidate.
      accessSync(file, constants.X_OK)
      return file
    } catch {}
  }
  return undefined
}

/**
 * Tries the system's package manager first. If that fails, or leaves no known name in PATH,
 * Playwright downloads its own headless shell. Only when both ways fail does the run stop with an
 * explanation.
 */
function install(): string {
  try {
    const options = { stdio: 'ignore' } as const
    execFileSync('apt-get', ['update'], options)
    execFileSync('apt-get', ['install', '--yes', 'chromium-headless-shell'], options)
    const installed = onPath()
    if (installed) return installed
  } catch {}
  try {
    // The command-line script is found next to the package's entry file and run with the current
    // Node.
    const playwright = join(createRequire(import.meta.url).resolve('playwright-core'), '../cli.js')
    execFileSync(process.execPath, [playwright, 'install', '--only-shell', 'chromium'])
    return chromium.executablePath()
  } catch {
    throw new Error('The journeys need Chromium: install it, or name its file in CHROMIUM.')
  }
}

export function browserFile(): string {
  // An empty CHROMIUM counts as not set.
  return process.env['CHROMIUM'] || onPath() || install()
}

/** Google's Cast script comes from a host of its own. Resolves with the arguments that let a browser find it. */
async function startCastHost() {
  const server = serve({ fetch: television.fetch, port: 0 })
  // Port 0 lets the system choose a free port, which is known only once the server is listening.
  await new Promise((listening) => server.once('listening', listening))
  const address = `127.0.0.1:${(server.address() as AddressInfo).port}`
  return {
    server,
    // For the browser it lies on the internet: not every page may load from the machine itself.
    args: [
      `--host-resolver-rules=MAP cast.vantik.example ${address}`,
      `--ip-address-space-overrides=${address}=public`,
    ],
  }
}

/** One browser serves the whole run; each test file connects to it. */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const castHost = await startCastHost()
  const browser = await chromium.launchServer({
    executablePath: browserFile(),
    args: ['--disable-quic', ...castHost.args],
  })
  project.provide('browser', browser.wsEndpoint())
  // Vitest calls this after the run.
  return async () => {
    castHost.server.close()
    await browser.close()
  }
}

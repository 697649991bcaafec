import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { cp, mkdtemp, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import type { Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { serve } from '@hono/node-server'
import { getMimeType } from 'hono/utils/mime'
import type { RunningSite } from '../../site/http-server'

/** The rows of the README's table: addresses, what serves them, headers. */
const rows = (await readFile('README.md', 'utf8')).matchAll(/^\| (.+) \| .+ \| (.*) \|$/gm)
const rules = Array.from(rows, ([, addresses = '', headers = '']) => ({
  addresses: quoted(addresses),
  headers: quoted(headers).map((header) => header.split(/: (.*)/).slice(0, 2)),
}))

function quoted(cell: string): string[] {
  return Array.from(cell.matchAll(/`(.+?)`/g), ([, text = '']) => text)
}

/** The headers that the README prescribes for a file. */
export function headersOf(path: string): Record<string, string> {
  const rule = rules.find(({ addresses }) =>
    addresses.some((address) => path.startsWith(address) || path.endsWith(address)),
  )
  return Object.fromEntries(rule?.headers ?? [])
}

/** The API, and services that a deployment has on other hosts: this build expects them on its own. */
const apiPaths = /^\/(api\/v1|anime-images|streamer-photos|t\/p|people|zadskip|cast|embed)\//

export interface Deployment {
  origin: string
  /** Handles API requests. A test may replace it. */
  api: (request: Request) => Response | Promise<Response>
  /** Adds the files of a build to the old ones, and renders pages with it from then on. */
  release: (scriptPrefix?: string) => Promise<void>
  /** Deletes the scripts that the last release no longer contains. */
  removeOldFiles: () => Promise<void>
  /** Stops the process that renders pages. */
  stopPages: () => Promise<void>
  stop: () => Promise<void>
}

/** A server set up as the README describes. It shares only the API with the local site. */
export async function deploy(site: RunningSite): Promise<Deployment> {
  const folder = await mkdtemp(`${tmpdir()}/vantik-`)
  const release = `${folder}/release`
  const served = `${folder}/dist`
  await cp('docs', `${folder}/docs`, { recursive: true })
  let pages: PageProcess | undefined

  const sendFile = async (path: string, status = 200) => {
    const content = await readFile(`${served}/client${path}`)
    const headers = { 'Content-Type': getMimeType(path) ?? '', ...headersOf(path) }
    return new Response(content, { status, headers })
  }
  const answer = async (request: Request) => {
    const { pathname, search } = new URL(request.url)
    if (apiPaths.test(pathname)) return deployment.api(request)
    const drawPage = () => fetch(pages?.origin + pathname + search)
    return sendFile(pathname)
      .catch(drawPage)
      .catch(() => sendFile('/index.html', 502))
  }
  const server = serve({ fetch: answer, port: 0 }) as Server
  server.on('upgrade', site.upgrade)
  await once(server, 'listening')
  const origin = `http://localhost:${(server.address() as AddressInfo).port}`

  const deployment: Deployment = {
    origin,
    api: site.fetch,
    async release(scriptPrefix = '') {
      await rm(release, { recursive: true, force: true })
      await cp('dist/site', `${release}/site`, { recursive: true })
      await cp('dist/client', `${release}/client`, { recursive: true })
      await renameScripts(`${release}/client`, scriptPrefix)
      await cp(release, served, { recursive: true })
      await deployment.stopPages()
      pages = await startPages(folder, origin)
    },
    async removeOldFiles() {
      const kept = new Set(await readdir(`${release}/client/assets`))
      const assets = `${served}/client/assets`
      const old = (await readdir(assets)).filter((name) => !kept.has(name))
      await Promise.all(old.map((name) => rm(`${assets}/${name}`)))
    },
    async stopPages() {
      if (!pages?.process.kill()) return
      await once(pages.process, 'exit')
    },
    async stop() {
      await deployment.stopPages()
      server.closeAllConnections()
      server.close()
      await rm(folder, { recursive: true })
    },
  }
  return deployment
}

interface PageProcess {
  process: ChildProcess
  origin: string
}

async function startPages(folder: string, site: string): Promise<PageProcess> {
  const pages = spawn(process.execPath, ['docs/page-server.js'], {
    cwd: folder,
    env: { ...process.env, SITE: site, API: site, PORT: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  const [greeting] = await once(pages.stdout, 'data')
  return { process: pages, origin: /http:\S+/.exec(greeting)?.[0] ?? '' }
}

/** Gives the scripts new names, as a change to the client does. */
async function renameScripts(client: string, prefix: string): Promise<void> {
  const assets = await readdir(`${client}/assets`)
  const scripts = new Set(assets.filter((name) => name.endsWith('.js')))
  const named = [...scripts].map((name) => `assets/${name}`)
  for (const file of ['index.html', '.vite/manifest.json', ...named]) {
    const text = await readFile(`${client}/${file}`, 'utf8')
    const renamed = text.replaceAll(/[\w-]+\.js\b/g, (name) =>
      scripts.has(name) ? prefix + name : name,
    )
    await writeFile(`${client}/${file}`, renamed)
  }
  for (const name of scripts)
    await rename(`${client}/assets/${name}`, `${client}/assets/${prefix}${name}`)
}

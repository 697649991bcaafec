import { getRequestListener } from '@hono/node-server'
import type { Plugin } from 'vite'
import type { Site } from '../site/site.ts'

type SiteModule = typeof import('../site/site.ts')

/** The kit's elements in all their states; only `npm run dev` and the journeys' build have it. */
const sheet = '/tests/kit-sheet/index.html'

/** Puts the local site behind Vite's own server, so that pages, API and sockets share one port. */
export function sitePlugin(): Plugin {
  return {
    name: 'vantik-site',
    apply: 'serve',
    configureServer(vite) {
      if (!vite.httpServer) return
      let current: { module: SiteModule; site: Site } | undefined
      // A changed module under site/ comes as a new object: the site then starts afresh.
      const site = async (): Promise<Site> => {
        const module = (await vite.ssrLoadModule('/site/site.ts')) as SiteModule
        if (current?.module !== module) {
          current?.site.close()
          const startPage = async (url: string) => {
            const { readFile } = await import('node:fs/promises')
            const page = url.startsWith(sheet) ? sheet : '/index.html'
            return vite.transformIndexHtml(url, await readFile(vite.config.root + page, 'utf8'))
          }
          current = { module, site: module.createSite({ startPage, pageLinks: () => '' }) }
        }
        return current.site
      }
      vite.httpServer.on('upgrade', async (request, socket, head) => {
        if (request.headers['sec-websocket-protocol'] === 'vite-hmr') return
        ;(await site()).upgrade(request, socket, head)
      })
      return () => {
        vite.middlewares.use((request, response, next) => {
          request.url = request.originalUrl ?? request.url
          site()
            .then((running) => getRequestListener(running.fetch)(request, response))
            .catch((error: Error) => {
              vite.ssrFixStacktrace(error)
              next(error)
            })
        })
      }
    },
  }
}

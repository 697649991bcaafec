import { readFile } from 'node:fs/promises'
import { getRequestListener } from '@hono/node-server'
import type { EnvironmentModuleNode, Plugin, ViteDevServer } from 'vite'
import type { Host } from '../site/server-rendering/pages.ts'
import type { Site } from '../site/site.ts'

type SiteModule = typeof import('../site/site.ts')

/** Documents of their own: the kit's elements in all their states, and what shows when nothing runs. */
const documents = ['/tests/component-gallery/index.html', '/runtime-error.html']

/** Puts the local site behind Vite's own server, so that pages, API and sockets share one port. */
export function localSitePlugin(): Plugin {
  return {
    name: 'vantik-site',
    apply: 'serve',
    configureServer(vite) {
      if (!vite.httpServer) return
      const document = async (page: string, url: string) =>
        vite.transformIndexHtml(url, await readFile(vite.config.root + page, 'utf8'))
      let current: { module: SiteModule; site: Site } | undefined
      // A changed module under site/ comes as a new object: the site then starts afresh.
      const site = async (): Promise<Site> => {
        const module = (await vite.ssrLoadModule('/site/site.ts')) as SiteModule
        if (current?.module !== module) {
          current?.site.close()
          const host: Host = {
            indexHtml: (url) => document('/index.html', url),
            loadRenderer: () =>
              vite.ssrLoadModule('/src/app/server-rendering/render-page.tsx') as ReturnType<
                Host['loadRenderer']
              >,
            pageLinks: (file) => styleLinks(vite, file),
          }
          current = { module, site: module.createSite(host) }
        }
        return current.site
      }
      vite.httpServer.on('upgrade', async (request, socket, head) => {
        if (request.headers['sec-websocket-protocol'] === 'vite-hmr') return
        ;(await site()).upgrade(request, socket, head)
      })
      return () => {
        vite.middlewares.use((request, response, next) => {
          const url = request.originalUrl ?? request.url ?? '/'
          request.url = url
          const page = documents.find((one) => url.startsWith(one))
          const answer = page
            ? document(page, url).then((html) => response.end(html))
            : site().then((running) => getRequestListener(running.fetch)(request, response))
          answer.catch((error: Error) => {
            vite.ssrFixStacktrace(error)
            next(error)
          })
        })
      }
    },
  }
}

/** Links to the styles that a page imports, or it would stand bare until its script has come. */
function styleLinks(vite: ViteDevServer, file: string): string {
  const seen = new Set<EnvironmentModuleNode>()
  const visit = (module: EnvironmentModuleNode | undefined) => {
    if (!module || seen.has(module)) return
    seen.add(module)
    module.importedModules.forEach(visit)
  }
  visit(vite.environments.ssr.moduleGraph.getModuleById(`${vite.config.root}/${file}`))
  return [...seen]
    .filter(({ url }) => url.endsWith('.css'))
    .map(({ url }) => `<link rel="stylesheet" href="${url}" />`)
    .join('\n')
}

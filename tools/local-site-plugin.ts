import { readFile } from 'node:fs/promises'
import { getRequestListener } from '@hono/node-server'
import type { EnvironmentModuleNode, Plugin, ViteDevServer } from 'vite'
import type { Host } from '../site/server-rendering/pages.ts'
import type { Site } from '../site/site.ts'

type SiteModule = typeof import('../site/site.ts')

/** HTML files that Vite serves itself: the component gallery and the startup error page. */
const documents = ['/tests/component-gallery/index.html', '/runtime-error.html']

/** Runs the local site within Vite's development server, so that pages, API and WebSockets share one port. */
export function localSitePlugin(): Plugin {
  return {
    name: 'vantik-local-site',
    apply: 'serve',
    configureServer(vite) {
      if (!vite.httpServer) return
      const document = async (page: string, url: string) =>
        vite.transformIndexHtml(url, await readFile(vite.config.root + page, 'utf8'))
      let current: { module: SiteModule; site: Site } | undefined
      // Vite returns a new module object after a change under site/: the site then restarts.
      const getSite = async (): Promise<Site> => {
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
        ;(await getSite()).upgrade(request, socket, head)
      })
      return () => {
        vite.middlewares.use((request, response, next) => {
          const url = request.originalUrl ?? request.url ?? '/'
          request.url = url
          const page = documents.find((path) => url.startsWith(path))
          const handled = page
            ? document(page, url).then((html) => response.end(html))
            : getSite().then((site) => getRequestListener(site.fetch)(request, response))
          handled.catch((error: Error) => {
            vite.ssrFixStacktrace(error)
            next(error)
          })
        })
      }
    },
  }
}

/** Without these links a page would be unstyled until its script has loaded. */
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

import type { Server } from 'node:http'
import { createSecureServer } from 'node:http2'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { clientFolder, indexHtml, pageLinks } from './server-rendering/build-manifest'
import { compressHtml } from './server-rendering/html-compression'
import { addSecurityHeaders } from './server-rendering/security-headers'
import { createSite, type Site } from './site'

export interface RunningSite extends Site {
  origin: string
  stop: () => Promise<void>
}

/**
 * Serves the production build with the mock backend behind it. Port 0 takes a free one. With a certificate (a PEM text
 * that includes its key) it speaks HTTP/2, as deployments do.
 */
export async function startSite(port: number, certificate?: string): Promise<RunningSite> {
  const site = createSite({
    indexHtml: async () => indexHtml,
    loadRenderer: () => import('@/app/server-rendering/render-page'),
    pageLinks,
  })
  const app = new Hono()
  app.use(addSecurityHeaders(indexHtml))
  app.use(
    '/assets/*',
    serveStatic({ root: clientFolder, precompressed: true, onFound: cacheForever }),
  )
  // Scripts and styles were compressed by the build, everything else is compressed on the fly.
  app.use(compress(), compressHtml)
  app.get('/:file{.+\\.\\w+}', serveStatic({ root: clientFolder, onFound: revalidate }))
  app.all('*', (context) => site.fetch(context.req.raw))
  const secure = certificate && {
    createServer: createSecureServer,
    serverOptions: { key: certificate, cert: certificate, allowHTTP1: true },
  }
  const server = serve({ fetch: app.fetch, port, ...secure }) as Server
  server.on('upgrade', site.upgrade)
  await new Promise((resolve) => server.once('listening', resolve))
  const { port: boundPort } = server.address() as AddressInfo
  return {
    ...site,
    origin: `${certificate ? 'https' : 'http'}://localhost:${boundPort}`,
    stop: async () => {
      site.close()
      server.closeAllConnections()
      await new Promise((resolve) => server.close(resolve))
    },
  }
}

/** HTML names scripts that the next release removes. Without a Cache-Control header browsers may keep it for days. */
function revalidate(path: string, context: { header: (name: string, value: string) => void }) {
  if (path.endsWith('.html')) context.header('Cache-Control', 'no-cache')
}

function cacheForever(_path: string, context: { header: (name: string, value: string) => void }) {
  context.header('Cache-Control', 'public, max-age=31536000, immutable')
}

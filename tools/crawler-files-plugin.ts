/*
 * Generates two small text files from environment variables and provides them in both modes of
 * Vite. `configResolved` builds them once, before the other hooks read `files`: the development
 * server answers requests from that record, and the build emits its entries as assets. A missing
 * or malformed code throws there, which stops either mode at its start.
 */
import { loadEnv, type Plugin } from 'vite'

/** `robots.txt`, and the file by which a search engine verifies the site's owner. */
function crawlerFiles(env: Record<string, string>): Readonly<Record<string, string>> {
  const origin = env['VITE_SITE_ORIGIN'] ?? `https://${env['VITE_SITE_DOMAIN']}`
  const code = env['SITE_VERIFICATION'] ?? ''
  if (!/^[0-9a-f]{16}$/.test(code)) {
    throw new Error('SITE_VERIFICATION is no code of 16 lower-case hexadecimal digits')
  }
  // Going through `URL` reduces the setting to scheme, host and port, so a trailing slash or path
  // doesn't end up in the sitemap's address.
  return {
    'robots.txt': `User-agent: *\nAllow: /\n\nSitemap: ${new URL(origin).origin}/sitemap.xml\n`,
    [`yandex_${code}.html`]: `<html>
  <head>
    <meta http-equiv="Content-Type" content="text/html; charset=UTF-8">
  </head>
  <body>Verification: ${code}</body>
</html>
`,
  }
}

export function crawlerFilesPlugin(): Plugin {
  let files: Readonly<Record<string, string>> = {}
  return {
    name: 'vantik-crawler-files',
    configResolved({ mode, envDir }) {
      files = crawlerFiles(loadEnv(mode, envDir || process.cwd(), ['VITE_SITE_', 'SITE_']))
    },
    configureServer(vite) {
      vite.middlewares.use((request, response, next) => {
        const name = request.url?.slice(1) ?? ''
        // The name must match exactly; anything else, including a name with a query string, goes
        // on to the next handler.
        const file = files[name]
        if (file === undefined) return next()
        response.setHeader('Content-Type', name.endsWith('.txt') ? 'text/plain' : 'text/html')
        response.end(file)
      })
    },
    generateBundle() {
      if (this.environment.name !== 'client') return
      for (const [fileName, source] of Object.entries(files)) {
        this.emitFile({ type: 'asset', fileName, source })
      }
    },
  }
}

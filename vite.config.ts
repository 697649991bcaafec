import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'
import { audioInventoryPlugin } from './tools/audio-inventory-plugin.ts'
import { compressionPlugin } from './tools/compression-plugin.ts'
import { contractsPlugin } from './tools/contracts-plugin.ts'
import { crawlerFilesPlugin } from './tools/crawler-files-plugin.ts'
import { fontLicensesPlugin } from './tools/font-licenses-plugin.ts'
import { localSitePlugin } from './tools/local-site-plugin.ts'
import { mobileBuildPlugin } from './tools/mobile-build-plugin.ts'
import { pageFilesPlugin, pageLinksPlugin } from './tools/page-files-plugin.ts'
import { prerenderPlugin } from './tools/prerender-plugin.ts'
import { siteImagesPlugin } from './tools/site-images-plugin.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/**
 * Joins the small scripts that many pages need. To a phone each file is work: more than the few bytes in it that one
 * page or another has no use for.
 */
const sharedScripts = {
  groups: [
    {
      name: 'first',
      tags: ['$initial' as const],
      // What starts a document stays out: joined with the rest, it would start in the other documents too.
      test: /^(?!.*(\/tests\/|\/runtime-error|\.html$|\/main\.tsx$))/,
      priority: 1,
    },
    { name: 'shared', minShareCount: 12, entriesAware: true, entriesAwareMergeThreshold: 6000 },
  ],
}

export default defineConfig(({ command, mode }) => {
  // Production React is silent about markup that differs from the server's: a development build finds it.
  const output = mode === 'production' ? 'dist' : 'dist/development'
  const building = command === 'build'
  // The sheet with every element of the kit is for tests and developers, no part of the product.
  const sheet = (file: string) =>
    mode === 'production' ? {} : { sheet: folder(`./tests/component-gallery/${file}`) }
  return {
    appType: 'custom',
    plugins: [
      react(),
      tailwindcss(),
      contractsPlugin(),
      audioInventoryPlugin(),
      siteImagesPlugin(),
      mobileBuildPlugin(),
      crawlerFilesPlugin(),
      pageFilesPlugin(),
      pageLinksPlugin(),
      fontLicensesPlugin(),
      localSitePlugin(),
      prerenderPlugin(),
      mode === 'production' && compressionPlugin(),
    ],
    resolve: { alias: { '@': folder('./src'), '@site': folder('./site') } },
    server: { port: Number(process.env['PORT'] ?? 4300), strictPort: true, cors: true },
    // The game's script is built as a worker's: it shares nothing with the site's.
    worker: { plugins: () => [contractsPlugin()] },
    define: {
      ...(building && { 'process.env.NODE_ENV': JSON.stringify(mode) }),
    },
    builder: {},
    environments: {
      client: {
        build: {
          outDir: `${output}/client`,
          emptyOutDir: true,
          manifest: true,
          license: { fileName: 'licenses.md' },
          minify: mode === 'production',
          assetsInlineLimit: 0,
          // The video library comes as one piece, and only with a video.
          chunkSizeWarningLimit: 600,
          rollupOptions: {
            input: {
              index: folder('./index.html'),
              failure: folder('./runtime-error.html'),
              ...sheet('index.html'),
            },
            // The sheet imports at once what pages load when they need it.
            checks: { ineffectiveDynamicImport: mode === 'production' },
            // Every page's chunks are named in the first script: short names keep it small.
            output: { codeSplitting: sharedScripts, chunkFileNames: 'assets/[hash].js' },
          },
        },
      },
      ssr: {
        ...(building ? { resolve: { noExternal: true as const, external: ['sharp'] } } : {}),
        build: {
          outDir: `${output}/site`,
          emptyOutDir: true,
          copyPublicDir: false,
          minify: false,
          rollupOptions: {
            input: {
              main: folder('./site/main.ts'),
              start: folder('./site/http-server.ts'),
              'first-page': folder('./site/server-rendering/page-server.ts'),
              ...sheet('server.tsx'),
            },
            // The site finds the client's files beside its own. A release may lay its files beside those in use.
            output: { chunkFileNames: '[name]-[hash].js' },
          },
        },
      },
    },
  }
})

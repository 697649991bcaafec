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

/** Merges small shared chunks: on a phone, many files cost more than a few unneeded bytes in one. */
const codeSplitting = {
  groups: [
    {
      name: 'first',
      tags: ['$initial' as const],
      // Entry modules run on import, so they must stay out: other documents import this chunk too.
      test: /^(?!.*(\/tests\/|\/runtime-error|\.html$|\/main\.tsx$))/,
      priority: 1,
    },
    { name: 'shared', minShareCount: 12, entriesAware: true, entriesAwareMergeThreshold: 6000 },
  ],
}

export default defineConfig(({ command, mode }) => {
  // Only development React reports hydration mismatches, so journeys for them need a development build.
  const output = mode === 'production' ? 'dist' : 'dist/development'
  const isBuild = command === 'build'
  // The component gallery is for tests and developers, and not part of the production build.
  const gallery = (file: string) =>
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
    // The game's script is built as a worker, because it shares no chunks with the site.
    worker: { plugins: () => [contractsPlugin()] },
    define: {
      ...(isBuild && { 'process.env.NODE_ENV': JSON.stringify(mode) }),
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
          // hls.js is a single large chunk, loaded only with a video.
          chunkSizeWarningLimit: 600,
          rollupOptions: {
            input: {
              index: folder('./index.html'),
              failure: folder('./runtime-error.html'),
              ...gallery('index.html'),
            },
            // The gallery statically imports components that pages load lazily.
            checks: { ineffectiveDynamicImport: mode === 'production' },
            // The main chunk lists all other chunks: short names keep it small.
            output: { codeSplitting, chunkFileNames: 'assets/[hash].js' },
          },
        },
      },
      ssr: {
        ...(isBuild ? { resolve: { noExternal: true as const, external: ['sharp'] } } : {}),
        build: {
          outDir: `${output}/site`,
          emptyOutDir: true,
          copyPublicDir: false,
          minify: false,
          rollupOptions: {
            input: {
              main: folder('./site/main.ts'),
              start: folder('./site/http-server.ts'),
              // `docs/page-server.js` imports the built file by this name.
              'first-page': folder('./site/server-rendering/page-server.ts'),
              ...gallery('server.tsx'),
            },
            // With hashes, a release can be copied next to the files that are still in use.
            output: { chunkFileNames: '[name]-[hash].js' },
          },
        },
      },
    },
  }
})

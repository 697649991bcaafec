import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'
import { audioInventoryPlugin } from './tools/audio-inventory-plugin.ts'
import { mobileBuildPlugin } from './tools/mobile-build-plugin.ts'
import { siteImagesPlugin } from './tools/site-images-plugin.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))
const resolve = { alias: { '@': folder('./src'), '@site': folder('./site') } }

export default defineConfig({
  test: {
    projects: [
      {
        resolve,
        plugins: [siteImagesPlugin(), mobileBuildPlugin(), audioInventoryPlugin()],
        test: {
          name: 'unit',
          include: ['{src,site,tools}/**/*.test.{ts,tsx}'],
          // For machines that are busy or slow.
          testTimeout: 30_000,
          sequence: { groupOrder: 0 },
        },
      },
      {
        resolve,
        test: {
          name: 'journeys',
          include: ['tests/**/*.test.ts'],
          globalSetup: ['tests/browser.ts'],
          isolate: false,
          maxWorkers: 4,
          testTimeout: 120_000,
          hookTimeout: 120_000,
          // Films and rooms run in real time: a machine that is busy at that moment may miss a cue. A fault fails each time.
          retry: 2,
          expect: { poll: { timeout: 10_000 } },
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
})

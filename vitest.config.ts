import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'
import { FlakyTestsReporter } from './tests/support/flaky-tests-reporter.ts'
import { audioInventoryPlugin } from './tools/audio-inventory-plugin.ts'
import { mobileBuildPlugin } from './tools/mobile-build-plugin.ts'
import { siteImagesPlugin } from './tools/site-images-plugin.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))
const resolve = { alias: { '@': folder('./src'), '@site': folder('./site') } }

export default defineConfig({
  test: {
    reporters: ['default', new FlakyTestsReporter()],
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
          globalSetup: ['tests/support/browser.ts'],
          isolate: false,
          maxWorkers: 4,
          testTimeout: 120_000,
          hookTimeout: 120_000,
          // A net for a machine that is busy at the wrong moment. The run ends by naming every journey that needed it.
          retry: 1,
          expect: { poll: { timeout: 30_000 } },
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
})

import { readFile, writeFile } from 'node:fs/promises'
import { pathToFileURL } from 'node:url'
import type { Plugin } from 'vite'

type Application = typeof import('../src/app/server-rendering/render-page.tsx')

/**
 * Draws the site's frame into the built `index.html`, for places where no server draws pages. A server that does puts
 * its own picture there, between the two marks.
 */
export function prerenderPlugin(): Plugin {
  return {
    name: 'vantik-start-frame',
    apply: 'build',
    // The client has been built by then.
    applyToEnvironment: (environment) => environment.name === 'ssr',
    async writeBundle({ dir }) {
      const application: Application = await import(pathToFileURL(`${dir}/first-page.js`).href)
      const file = `${dir}/../client/index.html`
      const document = await readFile(file, 'utf8')
      const frame = `<!--app-->${application.renderPlaceholderPage()}<!--/app-->`
      await writeFile(
        file,
        document.replace('<!--app-->', () => frame),
      )
    },
  }
}

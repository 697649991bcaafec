import { readFile, writeFile } from 'node:fs/promises'
import { pathToFileURL } from 'node:url'
import type { Plugin } from 'vite'

type Renderer = typeof import('../src/app/server-rendering/render-page.tsx')

/**
 * Prerenders the header and a loading screen into the built `index.html`, which is served where there is no server
 * rendering. A server-rendered page replaces everything between the two comments.
 */
export function prerenderPlugin(): Plugin {
  return {
    name: 'vantik-prerender',
    apply: 'build',
    // The client is built before.
    applyToEnvironment: (environment) => environment.name === 'ssr',
    async writeBundle({ dir }) {
      const renderer: Renderer = await import(pathToFileURL(`${dir}/first-page.js`).href)
      const file = `${dir}/../client/index.html`
      const html = await readFile(file, 'utf8')
      const page = `<!--app-->${renderer.renderPlaceholderPage()}<!--/app-->`
      await writeFile(
        file,
        html.replace('<!--app-->', () => page),
      )
    },
  }
}

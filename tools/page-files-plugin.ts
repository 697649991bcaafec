import { relative } from 'node:path'
import type { Plugin } from 'vite'

/**
 * Moves the placeholder for a page's own links behind the main stylesheet again, which Vite has put at the end of the
 * head. The links can't be in the body: a stylesheet that is later added to the head, before them, makes the browser
 * reload all fonts and recompute the whole layout.
 */
export function pageLinksPlugin(): Plugin {
  return {
    name: 'vantik-page-links',
    transformIndexHtml: {
      order: 'post',
      handler: (html) => html.replace(/(<!--links-->)(.*)(<\/head>)/s, '$2  $1\n  $3'),
    },
  }
}

/** Adds each page's source file to its route, for the server to link the page's chunks and styles. */
export function pageFilesPlugin(): Plugin {
  return {
    name: 'vantik-page-files',
    enforce: 'pre',
    applyToEnvironment: (environment) => environment.name === 'ssr',
    async transform(code, id) {
      if (!id.endsWith('/src/app/routes/route-table.tsx')) return null
      let result = code
      for (const [load, target = ''] of code.matchAll(/\(\) => import\('([^']+)'\)/g)) {
        const page = await this.resolve(target, id)
        if (!page) this.error(`No page at ${target}`)
        const file = JSON.stringify(relative(this.environment.config.root, page.id))
        result = result.replace(load, () => `Object.assign(${load}, { file: ${file} })`)
      }
      return { code: result, map: null }
    },
  }
}

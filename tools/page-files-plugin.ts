import { relative } from 'node:path'
import type { Plugin } from 'vite'

/**
 * Puts the links that one page needs behind the site's own sheet again, which Vite has moved to the end of the head.
 * They may not stand in the body: the sheets of menus and dialogs are added to the head later, and one added before
 * another has the browser take up all fonts and lay out the whole page anew.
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

/**
 * Tells the server from which file each route's page comes, so that it can link the scripts and styles that
 * the page will need. The browser has no use for it.
 */
export function pageFilesPlugin(): Plugin {
  return {
    name: 'vantik-page-files',
    enforce: 'pre',
    applyToEnvironment: (environment) => environment.name === 'ssr',
    async transform(code, id) {
      if (!id.endsWith('/src/app/routes/route-table.tsx')) return null
      let marked = code
      for (const [load, target = ''] of code.matchAll(/\(\) => import\('([^']+)'\)/g)) {
        const page = await this.resolve(target, id)
        if (!page) this.error(`No page at ${target}`)
        const file = JSON.stringify(relative(this.environment.config.root, page.id))
        marked = marked.replace(load, () => `Object.assign(${load}, { file: ${file} })`)
      }
      return { code: marked, map: null }
    },
  }
}

import { readFile } from 'node:fs/promises'
import type { Plugin } from 'vite'

/** Adds the fonts' license to Vite's license file, which only covers packages with code. */
export function fontLicensesPlugin(): Plugin {
  return {
    name: 'vantik-font-licenses',
    generateBundle: {
      order: 'post',
      async handler(_options, bundle) {
        const licenses = Object.values(bundle).find(({ fileName }) =>
          fileName.endsWith('licenses.md'),
        )
        if (licenses?.type !== 'asset') return
        const text = await readFile(`${this.environment.config.root}/src/app/fonts/OFL.txt`, 'utf8')
        licenses.source = `${licenses.source}\n## Geologica, Unbounded (OFL-1.1)\n\n${text}`
      },
    },
  }
}

import { writeFile } from 'node:fs/promises'
import { promisify } from 'node:util'
import { brotliCompress, constants } from 'node:zlib'
import type { Plugin } from 'vite'

const compress = promisify(brotliCompress)
const compressible = /\.(css|js)$/
/** Quality 11 makes files 1 % smaller, but takes twice as long. */
const params = { [constants.BROTLI_PARAM_QUALITY]: 10 }

/** Writes a Brotli-compressed copy of every script and stylesheet, so that servers don't compress them per request. */
export function compressionPlugin(): Plugin {
  return {
    name: 'vantik-compression',
    applyToEnvironment: (environment) => environment.name !== 'ssr',
    async writeBundle({ dir }, bundle) {
      const files = Object.values(bundle).filter(({ fileName }) => compressible.test(fileName))
      await Promise.all(
        files.map(async (file) => {
          const content = file.type === 'chunk' ? file.code : file.source
          await writeFile(`${dir}/${file.fileName}.br`, await compress(content, { params }))
        }),
      )
    },
  }
}

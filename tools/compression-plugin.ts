import { writeFile } from 'node:fs/promises'
import { promisify } from 'node:util'
import { brotliCompress, constants } from 'node:zlib'
import type { Plugin } from 'vite'

const compress = promisify(brotliCompress)
const compressed = /\.(css|js)$/
/** The next one makes files 1 % smaller and takes twice the time. */
const params = { [constants.BROTLI_PARAM_QUALITY]: 10 }

/** Lays a compressed copy beside every script and style, so that no server has to make one for each visitor. */
export function compressionPlugin(): Plugin {
  return {
    name: 'vantik-compression',
    applyToEnvironment: (environment) => environment.name !== 'ssr',
    async writeBundle({ dir }, bundle) {
      const files = Object.values(bundle).filter(({ fileName }) => compressed.test(fileName))
      await Promise.all(
        files.map(async (file) => {
          const content = file.type === 'chunk' ? file.code : file.source
          await writeFile(`${dir}/${file.fileName}.br`, await compress(content, { params }))
        }),
      )
    },
  }
}

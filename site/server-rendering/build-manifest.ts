import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'

interface Chunk {
  file: string
  imports?: string[]
  css?: string[]
}

/** The client's build, next to this module's own build folder. */
export const clientFolder = fileURLToPath(new URL('../client', import.meta.url))
export const indexHtml = await readFile(`${clientFolder}/index.html`, 'utf8')
const manifest: Readonly<Record<string, Chunk>> = JSON.parse(
  await readFile(`${clientFolder}/.vite/manifest.json`, 'utf8'),
)

/**
 * Links to the styles and scripts that a source file needs beyond those of every page. `index.html` delays the scripts
 * until the styles are loaded, because nothing is painted without styles.
 */
export function pageLinks(file: string): string {
  const loaded = reachableFrom('index.html')
  const needed = [...reachableFrom(file)].filter((chunk) => !loaded.has(chunk))
  const sheets = new Set(needed.flatMap(({ css = [] }) => css))
  const styles = [...sheets].map(
    (sheet) => `<link rel="stylesheet" crossorigin href="/${sheet}" />`,
  )
  const scripts = needed.map(
    (chunk) => `<link rel="modulepreload" crossorigin href="/${chunk.file}" />`,
  )
  return [...styles, '<template id="page-scripts">', ...scripts, '</template>'].join('\n')
}

function reachableFrom(name: string, seen = new Set<Chunk>()): Set<Chunk> {
  const chunk = manifest[name]
  if (!chunk || seen.has(chunk)) return seen
  seen.add(chunk)
  for (const other of chunk.imports ?? []) reachableFrom(other, seen)
  return seen
}

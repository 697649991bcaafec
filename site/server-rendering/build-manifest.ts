import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'

interface Chunk {
  file: string
  imports?: string[]
  css?: string[]
}

/** The folder of the client's build. It lies beside the one that this module is built into. */
export const clientFolder = fileURLToPath(new URL('../client', import.meta.url))
export const indexHtml = await readFile(`${clientFolder}/index.html`, 'utf8')
const manifest: Readonly<Record<string, Chunk>> = JSON.parse(
  await readFile(`${clientFolder}/.vite/manifest.json`, 'utf8'),
)

/**
 * Links to what a source file needs beyond the scripts that every page has. `index.html` begins to load its scripts
 * once the styles are there: without them nothing can be painted.
 */
export function pageLinks(file: string): string {
  const present = reachableFrom('index.html')
  const needed = [...reachableFrom(file)].filter((chunk) => !present.has(chunk))
  // Several scripts may need the same one.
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

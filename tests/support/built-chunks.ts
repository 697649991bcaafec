import { readFileSync } from 'node:fs'

/** The URL of the chunk that contains a source file: built scripts are named only by their hash. */
export function chunkUrl(source: string, build = 'dist'): string {
  const file = new URL(`../../${build}/client/.vite/manifest.json`, import.meta.url)
  const script = JSON.parse(readFileSync(file, 'utf8'))[source]
  if (!script) throw new Error(`No script of the build begins with ${source}`)
  return `/${script.file}`
}

import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const folder = fileURLToPath(new URL('../src/data/audio-inventory', import.meta.url))
const index = 'virtual:player-audio-reviews'
const title = 'virtual:audio-inventory/'

/**
 * Provides each file in `src/data/audio-inventory/` as a lazily loaded module, and an index of which anime a video
 * belongs to. New files are found by themselves.
 */
export function audioInventoryPlugin(): Plugin {
  return {
    name: 'vantik-audio-inventory',
    resolveId: (id) => (id === index || id.startsWith(title) ? `\0${id}` : null),
    load(id) {
      const read = (contentId: string) => {
        const file = `${folder}/${contentId}.json`
        this.addWatchFile(file)
        return readFileSync(file, 'utf8')
      }
      if (id === `\0${index}`) return writeIndex(read)
      if (!id.startsWith(`\0${title}`)) return null
      // Videos with the same dubs share one list of tracks in the file.
      return `const { trackLists, ...content } = ${read(id.slice(title.length + 1))}
const withTracks = (record) => ({ ...record, audio_tracks: trackLists[record.audio_tracks] })
export default { ...content, records: content.records.map(withTracks) }`
    },
  }
}

function writeIndex(read: (contentId: string) => string): string {
  const entries = readdirSync(folder).map((file) => {
    const contentId = file.replace('.json', '')
    const { records }: { records: { source_id: string }[] } = JSON.parse(read(contentId))
    const sourceIds = JSON.stringify(records.map(({ source_id }) => source_id))
    return `[${contentId}, ${sourceIds}, () => import('${title}${contentId}')]`
  })
  return `export default [\n${entries.join(',\n')}\n]`
}

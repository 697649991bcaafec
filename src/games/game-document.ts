import { loadScript } from '@/shared/ui/on-demand/load-script'
import { fontToDataUrl } from '@/shared/utils/font-data-url'
// A worker's script is bundled without imports, so it also runs in a document that shares nothing with the site.
import script from './hollow-reaver/app.ts?worker&url'
import markup from './hollow-reaver/index.html?raw'
import styles from './hollow-reaver/styles/page.css?inline'

/** A site that responds later than this counts as unreachable. */
const responseTimeoutMs = 5000

const fontAddress = /\/[^"()]+\.woff2/g

/** The game's HTML. Its frame has an opaque origin and can't load styles or fonts by URL, so they are inlined. */
export async function buildGameDocument(): Promise<string> {
  // Without one of them the browser's fallback font is good enough.
  const inlineFont = (address: string) => fontToDataUrl(address).catch(() => 'data:')
  const fonts = await Promise.all((styles.match(fontAddress) ?? []).map(inlineFont))
  const styleSheet = styles.replace(fontAddress, () => fonts.shift() ?? '')
  // Such a frame can't load modules, and the built script is none. The development server has only modules, and permits
  // them.
  const kind = script.includes('type=module') ? 'type="module"' : 'defer'
  const head = `<style>${styleSheet}</style><script src="${script}" ${kind}></script></head>`
  return markup.replace('</head>', () => head)
}

/** Rejects with the reason if the game's script can't be loaded. */
export function checkGameScript(): Promise<void> {
  return loadScript(async () => {
    const signal = AbortSignal.timeout(responseTimeoutMs)
    const { ok } = await fetch(script, { method: 'HEAD', cache: 'no-store', signal })
    if (!ok) throw new Error('The game has lost its script')
  })
}

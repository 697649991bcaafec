import { loadScript } from '@/shared/ui/on-demand/load-script'
import { fontToDataUrl } from '@/shared/utils/font-data-url'
// A worker's script stands alone: it also runs in a document that shares nothing with the site.
import script from './hollow-reaver/app.ts?worker&url'
import markup from './hollow-reaver/index.html?raw'
import styles from './hollow-reaver/styles/page.css?inline'

/** A site that stays silent for longer can't be reached. */
const answerTimeoutMs = 5000

const fontAddress = /\/[^"()]+\.woff2/g

/** The game's document. Its frame has no origin, and may read neither styles nor fonts by their address. */
export async function buildGameDocument(): Promise<string> {
  // Without one of them, the browser's own letters do, too.
  const readFont = (address: string) => fontToDataUrl(address).catch(() => 'data:')
  const fonts = await Promise.all((styles.match(fontAddress) ?? []).map(readFont))
  const sheet = styles.replace(fontAddress, () => fonts.shift() ?? '')
  // Such a frame may load no modules, and what is built is none. The development server has nothing else, and lets it.
  const kind = script.includes('type=module') ? 'type="module"' : 'defer'
  const head = `<style>${sheet}</style><script src="${script}" ${kind}></script></head>`
  return markup.replace('</head>', () => head)
}

/** Says why the game's script can't be had, when it can't. */
export function checkGameScript(): Promise<void> {
  return loadScript(async () => {
    const signal = AbortSignal.timeout(answerTimeoutMs)
    const { ok } = await fetch(script, { method: 'HEAD', cache: 'no-store', signal })
    if (!ok) throw new Error('The game has lost its script')
  })
}

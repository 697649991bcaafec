/*
 * Gives a game's pictures and sounds addresses made from their content and publishes them, with
 * the game's page, in development and in the build. `readGameFiles` reads the folder anew on each
 * call and returns name to address, the address of the clips module, and address to bytes. The
 * page transform writes the first two into the HTML, while the development middleware and the
 * bundle hook deliver the bytes. These calls share no cache: their addresses agree because equal
 * files give equal hashes.
 */
import { createHash } from 'node:crypto'
import { readdir, readFile } from 'node:fs/promises'
import { basename, extname } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

/** The game's own page: the document, and everything it loads, stand under these addresses. */
const page = '/games/hollow-reaver/index.html'
const assets = 'assets/games'
const source = '/src/games/hollow-reaver'
const files = fileURLToPath(new URL(`..${source}/files`, import.meta.url))

interface GameFiles {
  /** File name → address, as the game's scripts look pictures and music up. */
  manifest: Record<string, string>
  /** Address of the module that holds every sound clip. */
  clips: string
  contents: Map<string, Buffer>
}

/** A game file's name tells its content, so that a browser may keep it for good. */
export function gameFileName(name: string, content: string | Uint8Array): string {
  // Only the extension of the name survives: `a.webp` and `b.webp` with the same bytes share one
  // address. The result has no leading slash, as the bundle expects; URLs get theirs in
  // `addressOf`.
  return `${assets}/${createHash('sha256').update(content).digest('hex')}${extname(name)}`
}

async function readFolder(folder: string): Promise<[name: string, content: Buffer][]> {
  const entries = await readdir(folder, { withFileTypes: true })
  // Subfolders are left out, so `clips` doesn't end up among the pictures. Sorting keeps the clips
  // module's text, and so its hash, independent of the order in which the disk lists files.
  const names = entries.filter((entry) => entry.isFile()).map((entry) => entry.name)
  return Promise.all(
    names.sort().map(async (name) => [name, await readFile(`${folder}/${name}`)] as const),
  ) as Promise<[string, Buffer][]>
}

async function readGameFiles(): Promise<GameFiles> {
  const contents = new Map<string, Buffer>()
  // Whatever gets an address is also stored under it, so no address reaches the page without bytes
  // behind it.
  const addressOf = (name: string, content: Buffer) => {
    const address = `/${gameFileName(name, content)}`
    contents.set(address, content)
    return address
  }
  const pictures = await readFolder(files)
  const clips = (await readFolder(`${files}/clips`)).map(([name, clip]) => [
    name,
    clip.toString('base64'),
  ])
  const catalogue = `export default ${JSON.stringify(Object.fromEntries(clips))}`
  return {
    manifest: Object.fromEntries(pictures.map(([name, file]) => [name, addressOf(name, file)])),
    clips: addressOf('clips.js', Buffer.from(catalogue)),
    contents,
  }
}

const types: Record<string, string> = {
  '.webp': 'image/webp',
  '.mp3': 'audio/mpeg',
  '.js': 'text/javascript',
}

/**
 * Builds the game's page: names its pictures and sounds by their content, tells the page where they
 * stand, and serves the same addresses during development.
 */
export function gamePlugin(): Plugin {
  return {
    name: 'vantik-game',
    transformIndexHtml: {
      order: 'pre',
      async handler(html, { filename }) {
        if (!filename.endsWith(`${source}/index.html`)) return html
        const { manifest, clips } = await readGameFiles()
        const globals = { __VANTIK_GAME_ASSETS__: manifest, __VANTIK_GAME_AUDIO__: clips }
        const script = `Object.assign(globalThis, ${JSON.stringify(globals)})`
        // The replacement is a function because a `$` in a replacement string would be read as a
        // pattern. The second step removes comments with a space inside their marks that stay on
        // one line.
        return html
          .replace('<!--assets-->', () => `<script>${script}</script>`)
          .replace(/<!-- .*? -->\s*/g, '')
      },
    },
    configureServer(vite) {
      vite.middlewares.use(async (request, response, next) => {
        try {
          const path = request.url?.split('?')[0] ?? ''
          if (path === page) {
            const file = fileURLToPath(new URL(`..${source}/index.html`, import.meta.url))
            // The source address is passed, not the public one: `transformIndexHtml` derives the
            // file name from it, and the handler above only acts on that name.
            const html = await vite.transformIndexHtml(
              `${source}/index.html`,
              await readFile(file, 'utf8'),
            )
            response.setHeader('Content-Type', 'text/html')
            response.end(html)
            return
          }
          // The prefix is checked first because a lookup reads and hashes the whole folder.
          const content = path.startsWith(`/${assets}/`)
            ? (await readGameFiles()).contents.get(path)
            : undefined
          if (!content) return next()
          response.setHeader('Content-Type', types[extname(path)] ?? 'application/octet-stream')
          response.end(content)
        } catch (error) {
          // The server doesn't wait for this async function, so a rejection must be passed on by
          // hand.
          next(error)
        }
      })
    },
    generateBundle: {
      order: 'post',
      async handler(_options, bundle) {
        if (this.environment.name !== 'game') return
        for (const [address, content] of (await readGameFiles()).contents) {
          const fileName = address.slice(1)
          if (!bundle[fileName]) this.emitFile({ type: 'asset', fileName, source: content })
        }
        // By now Vite has emitted the page under its source path,
        // `src/games/hollow-reaver/index.html`. It is taken out and emitted again as
        // `games/hollow-reaver/index.html`, the address that development serves too.
        const document = bundle[`${source.slice(1)}/${basename(page)}`]
        if (document?.type !== 'asset') throw new Error('The build made no page for the game')
        delete bundle[document.fileName]
        this.emitFile({ type: 'asset', fileName: page.slice(1), source: document.source })
      },
    },
  }
}

import { createHash } from 'node:crypto'
import { readdirSync } from 'node:fs'
import { mkdir, readFile, writeFile } from 'node:fs/promises'
import { basename } from 'node:path'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import type { Plugin } from 'vite'
import { imageVariants, type SitePicture } from '../src/shared/ui/images/image-variants.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))
const root = folder('../public')
const drawn = folder('../node_modules/.cache/site-images')

/** The pictures that pages draw at many sizes. Any other file of `public/` is served as it stands. */
const covered = /^(favicon\.png|(brand|game-covers|genre-covers)\/.+\.(png|jpg|webp))$/
const webp = { quality: 80 }

const sha256 = (content: Buffer | string) => createHash('sha256').update(content).digest('hex')
const recipe = sha256(JSON.stringify(webp)).slice(0, 44)

async function describe(file: string): Promise<SitePicture> {
  const source = await readFile(`${root}/${file}`)
  const { width, height } = await sharp(source).metadata()
  return { path: `/${file}`, width, height, content: sha256(source).slice(0, 16) }
}

function findPictures(): Promise<SitePicture[]> {
  const files = readdirSync(root, { recursive: true, encoding: 'utf8' })
  return Promise.all(
    files
      .filter((file) => covered.test(file))
      .sort()
      .map(describe),
  )
}

interface Drawing {
  path: string
  width: number
}

/** Draws one width of a picture, or takes it from an earlier build. */
async function draw(url: string, { path, width }: Drawing): Promise<Buffer> {
  const kept = `${drawn}/${basename(url)}`
  const before = await readFile(kept).catch(() => null)
  if (before) return before
  const image = sharp(`${root}${path}`).resize(width)
  const file = await (url.endsWith('.png')
    ? image.png({ palette: true })
    : image.webp(webp)
  ).toBuffer()
  await mkdir(drawn, { recursive: true })
  await writeFile(kept, file)
  return file
}

/** Serves the site's own pictures in several widths, and tells the client which there are. */
export function siteImagesPlugin(): Plugin {
  const id = 'virtual:site-images'
  const drawings = new Map<string, Drawing>()
  return {
    name: 'vantik-site-images',
    resolveId: (source) => (source === id ? `\0${id}` : null),
    async load(source) {
      if (source !== `\0${id}`) return null
      const pictures = await findPictures()
      for (const picture of pictures) {
        const { path } = picture
        this.addWatchFile(`${root}${path}`)
        for (const { url, width } of imageVariants(picture, recipe))
          drawings.set(url, { path, width })
      }
      return `export const pictures = ${JSON.stringify(pictures)}\nexport const recipe = '${recipe}'`
    },
    configureServer(vite) {
      vite.middlewares.use((request, response, next) => {
        const url = request.url ?? ''
        const drawing = drawings.get(url)
        if (!drawing) return next()
        response.setHeader('Content-Type', url.endsWith('.png') ? 'image/png' : 'image/webp')
        draw(url, drawing).then((file) => response.end(file), next)
      })
    },
    async generateBundle() {
      if (this.environment.name !== 'client') return
      const files = [...drawings].map(async ([url, drawing]) => {
        this.emitFile({ type: 'asset', fileName: url.slice(1), source: await draw(url, drawing) })
      })
      await Promise.all(files)
    },
  }
}

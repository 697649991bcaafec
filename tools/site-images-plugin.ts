/*
 * Offers certain pictures from `public/` in several widths, made on request in development and
 * emitted as assets in the build. Loading the virtual module finds the pictures and fills
 * `variants`, which maps each address to its source and width. The middleware and the bundle hook
 * both read that map, so they know no address before the module has been loaded. Both get their
 * bytes from `resize`, which keeps results on disk.
 */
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
const cache = folder('../node_modules/.cache/site-images')

/** Images that pages show in several sizes. All other files in `public/` are served unchanged. */
const resizable = /^(favicon\.png|(brand|game-covers|genre-covers)\/.+\.(png|jpg|webp))$/
const webp = { quality: 80 }

const sha256 = (content: Buffer | string) => createHash('sha256').update(content).digest('hex')
/**
 * Changes with the WebP settings, and goes both to `imageVariants` and to the module's importers,
 * so that both can derive the same addresses.
 */
const recipe = sha256(JSON.stringify(webp)).slice(0, 44)

async function describe(file: string): Promise<SitePicture> {
  const source = await readFile(`${root}/${file}`)
  const { width, height } = await sharp(source).metadata()
  return { path: `/${file}`, width, height, content: sha256(source).slice(0, 16) }
}

function findImages(): Promise<SitePicture[]> {
  // Paths are relative to `public/`, such as `brand/logo.png`, which is what `resizable` matches
  // from its start. They are sorted so that the generated module doesn't depend on the disk's
  // order.
  const files = readdirSync(root, { recursive: true, encoding: 'utf8' })
  return Promise.all(
    files
      .filter((file) => resizable.test(file))
      .sort()
      .map(describe),
  )
}

interface Variant {
  path: string
  width: number
}

/** Resizes an image, or reads the result from the cache of earlier builds. */
async function resize(url: string, { path, width }: Variant): Promise<Buffer> {
  // The last part of the address is the whole key, so it has to differ wherever the result would.
  const cacheFile = `${cache}/${basename(url)}`
  // Any failure to read counts as a miss, and the image is made anew.
  const cached = await readFile(cacheFile).catch(() => null)
  if (cached) return cached
  // Only the width is given; the height follows from the proportions.
  const image = sharp(`${root}${path}`).resize(width)
  const file = await (url.endsWith('.png')
    ? image.png({ palette: true })
    : image.webp(webp)
  ).toBuffer()
  await mkdir(cache, { recursive: true })
  await writeFile(cacheFile, file)
  return file
}

/** Resizes the site's own images to several widths, and tells the client which widths there are. */
export function siteImagesPlugin(): Plugin {
  const id = 'virtual:site-images'
  const variants = new Map<string, Variant>()
  return {
    name: 'vantik-site-images',
    // The leading `\0` is Rollup's convention for modules that aren't files, which keeps other
    // plugins from looking for one.
    resolveId: (source) => (source === id ? `\0${id}` : null),
    async load(source) {
      if (source !== `\0${id}`) return null
      const pictures = await findImages()
      for (const picture of pictures) {
        const { path } = picture
        // A changed picture makes Vite load this module again, which adds the addresses for its
        // new content.
        this.addWatchFile(`${root}${path}`)
        for (const { url, width } of imageVariants(picture, recipe))
          variants.set(url, { path, width })
      }
      return `export const pictures = ${JSON.stringify(pictures)}\nexport const recipe = '${recipe}'`
    },
    configureServer(vite) {
      vite.middlewares.use((request, response, next) => {
        const url = request.url ?? ''
        // The address must match exactly; with a query added, the request goes on to the next
        // handler.
        const variant = variants.get(url)
        if (!variant) return next()
        response.setHeader('Content-Type', url.endsWith('.png') ? 'image/png' : 'image/webp')
        resize(url, variant).then((file) => response.end(file), next)
      })
    },
    async generateBundle() {
      if (this.environment.name !== 'client') return
      // The hook waits for all variants, since an asset has to be emitted before it ends.
      const files = [...variants].map(async ([url, variant]) => {
        this.emitFile({ type: 'asset', fileName: url.slice(1), source: await resize(url, variant) })
      })
      await Promise.all(files)
    },
  }
}

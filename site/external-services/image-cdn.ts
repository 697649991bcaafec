/*
 * Serves stored WebP pictures under several URL schemes, scaled down to the requested width. The
 * routes hand a file and a size to one handler, which checks both, then takes the bytes from a
 * cache that the routes share or starts a conversion that fills it. Routes without a size in their
 * path ask for the original.
 */
import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { resolve } from 'node:path'
import { type Context, Hono } from 'hono'
import sharp from 'sharp'
import { tmdbImageWidths } from '@/shared/contracts/tables/catalog'

/** Full-size images. Smaller ones are generated on demand. */
const folder = resolve('site/pictures')

const { tmdbPosterWidths, tmdbBackdropWidths } = tmdbImageWidths
/**
 * The original has an undefined width, so `has` must tell a known size from an unknown one: `get`
 * returns undefined for both.
 */
const sizes = new Map<string, number | undefined>([
  ['original', undefined],
  ...[...tmdbPosterWidths, ...tmdbBackdropWidths].map((width) => [`w${width}`, width] as const),
  ['small', 100],
  ['medium', 230],
  ['large', 460],
])

const resizedPictures = new Map<string, Promise<Buffer>>()

function resizePicture(file: string, width: number | undefined): Promise<Buffer> {
  // The key holds the width and not the size's name, so two names with the same width share one
  // picture.
  const name = `${file} ${width}`
  const known = resizedPictures.get(name)
  if (known) return known
  const original = readFile(`${folder}/${file}`)
  const picture = width
    ? original.then((bytes) =>
        sharp(bytes).resize({ width, withoutEnlargement: true }).webp({ quality: 60 }).toBuffer(),
      )
    : original
  // The promise is stored before it settles, so requests that arrive during a conversion wait for
  // the same one.
  resizedPictures.set(name, picture)
  return picture
}

async function servePicture(http: Context, file: string, size: string): Promise<Response> {
  // The pattern admits no slash except the one after `people`, so a name can't lead out of the
  // folder.
  const isValid = /^(?:people\/)?[\w-]+\.webp$/.test(file) && sizes.has(size)
  if (!isValid || !existsSync(`${folder}/${file}`)) return http.notFound()
  const picture = await resizePicture(file, sizes.get(size))
  return http.body(new Uint8Array(picture), 200, {
    'Content-Type': 'image/webp',
    'Cache-Control': 'public, max-age=86400',
  })
}

/** Mocks the CDN of posters and banners, and serves users' images. */
export const imageCdn = new Hono()
  .get('/t/p/:size/:file', (http) =>
    servePicture(http, http.req.param('file'), http.req.param('size')),
  )
  .get('/anime-images/v1/cover/:size/:file', (http) =>
    servePicture(http, http.req.param('file'), http.req.param('size')),
  )
  // The original source of these images. Link previews use it.
  .get('/file/anilistcdn/media/anime/cover/:size/:file', (http) =>
    servePicture(http, http.req.param('file'), http.req.param('size')),
  )
  .get('/anime-images/v1/banner/:file', (http) =>
    servePicture(http, http.req.param('file'), 'original'),
  )
  .get('/people/:file', (http) =>
    servePicture(http, `people/${http.req.param('file')}`, 'original'),
  )
  .get('/streamer-photos/:file', (http) =>
    servePicture(http, `people/${http.req.param('file')}`, 'original'),
  )

import { promisify } from 'node:util'
import { brotliCompress, constants } from 'node:zlib'
import type { MiddlewareHandler } from 'hono'

const compress = promisify(brotliCompress)
const params = { [constants.BROTLI_PARAM_QUALITY]: 5 }

/**
 * Compresses HTML with Brotli where the browser supports it. gzip makes the home page half as large again: the page
 * repeats its titles further apart than gzip's window of 32 kB.
 */
export const compressHtml: MiddlewareHandler = async (context, next) => {
  await next()
  const isPage = context.res.headers.get('Content-Type')?.startsWith('text/html')
  if (!isPage || !/\bbr\b/.test(context.req.header('Accept-Encoding') ?? '')) return
  const page = await compress(await context.res.arrayBuffer(), { params })
  context.res = new Response(new Uint8Array(page), context.res)
  context.header('Content-Encoding', 'br')
  context.header('Content-Length', String(page.length))
  context.header('Vary', 'Accept-Encoding')
}

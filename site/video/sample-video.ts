import { serveStatic } from '@hono/node-server/serve-static'
import { type Context, Hono } from 'hono'

function describe(path: string, http: Context): void {
  http.header('Accept-Ranges', 'bytes')
  // After an aborted request Chromium's cache would respond with a partial range.
  http.header('Cache-Control', 'no-store')
  if (path.endsWith('.m3u8')) http.header('Content-Type', 'application/vnd.apple.mpegurl')
}

/** The sample video of all episodes, as files and as HLS with two audio tracks. */
export const sampleVideo = new Hono().get(
  '/media/*',
  serveStatic({ root: 'site', onFound: describe }),
)

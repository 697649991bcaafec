import { serveStatic } from '@hono/node-server/serve-static'
import { type Context, Hono } from 'hono'

function describe(path: string, http: Context): void {
  http.header('Accept-Ranges', 'bytes')
  // Chromium's cache would answer with the half of a range whose first request was broken off.
  http.header('Cache-Control', 'no-store')
  if (path.endsWith('.m3u8')) http.header('Content-Type', 'application/vnd.apple.mpegurl')
}

/** The short film that stands in for every episode, as files and as a stream with two dubs. */
export const sampleVideo = new Hono().get(
  '/media/*',
  serveStatic({ root: 'site', onFound: describe }),
)

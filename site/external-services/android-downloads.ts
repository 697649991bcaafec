import { Hono } from 'hono'
import { html } from 'hono/html'
import { plainPage } from './plain-page'

const missing = plainPage('Файла нет', html`<p>Приложение для Android здесь не собирается.</p>`)

/** The Android app and its updates, which this site doesn't have. The app requests them cross-origin. */
export const androidDownloads = new Hono()
for (const folder of ['/downloads/*', '/mobile-updates/*']) {
  androidDownloads.all(folder, async (context) => {
    context.header('Access-Control-Allow-Origin', '*')
    return context.html(missing, 404)
  })
}

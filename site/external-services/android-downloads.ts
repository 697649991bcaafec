import { Hono } from 'hono'
import { html } from 'hono/html'
import { plainPage } from './plain-page'

const missing = plainPage('Файла нет', html`<p>Приложение для Android здесь не собирается.</p>`)

/** Where the Android app and its updates would be; the app reads them from an origin of its own. */
export const androidDownloads = new Hono()
for (const folder of ['/downloads/*', '/mobile-updates/*']) {
  androidDownloads.all(folder, async (context) => {
    context.header('Access-Control-Allow-Origin', '*')
    return context.html(missing, 404)
  })
}

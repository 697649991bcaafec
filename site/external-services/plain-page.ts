/*
 * Builds a complete HTML document around a title and a piece of markup, with its styles inlined so
 * that no stylesheet has to be requested. The title is a plain string, which `html` escapes in
 * both places, while the content is markup already and goes in as it is.
 */
import { html, raw } from 'hono/html'

type Markup = ReturnType<typeof html>

/** A minimal page for mocked external services, such as Google's account chooser and the Telegram bot. */
export function plainPage(title: string, content: Markup | Promise<Markup>) {
  return html`<!doctype html>
    <html lang="ru">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <link rel="icon" href="/favicon-32x32.png" />
        <style>
          ${raw(style)}
        </style>
      </head>
      <body>
        <main>
          <h1>${title}</h1>
          ${content}
        </main>
      </body>
    </html>`
}

/**
 * Declared below its user, which works because it is read when a page is built, after this module
 * has loaded.
 */
const style = `
  body { margin: 0; background: #fff; color: #1f2328; font: 16px/1.5 system-ui, sans-serif; }
  main { max-width: 26rem; margin: 12vh auto; padding: 0 1rem; }
  h1 { font-size: 1.5rem; }
  ul { list-style: none; padding: 0; }
  li + li { border-top: 1px solid #e4e7ea; }
  a, button { display: block; width: 100%; box-sizing: border-box; padding: .75rem .5rem; border: 0; background: none;
    color: inherit; font: inherit; text-align: left; text-decoration: none; cursor: pointer; }
  a:hover, button:hover { background: #f2f4f6; }
  small { color: #5b6570; }
`

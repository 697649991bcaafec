import type { RenderedPage } from '@/app/server-rendering/render-page'

/** Fills the placeholders of `index.html` with a rendered page. A placeholder without content stays as it is. */
export function fillTemplate(
  indexHtml: string,
  { head, file, app, bootstrap }: RenderedPage,
  pageLinks: (file: string) => string,
): string {
  const parts: Readonly<Record<string, string>> = {
    head,
    links: file ? pageLinks(file) : '',
    app,
    bootstrap,
  }
  return indexHtml.replaceAll(
    /<!--(\w+)-->(.*<!--\/\1-->)?/gs,
    (placeholder, name) => parts[name] || placeholder,
  )
}

import type { RenderedPage } from '@/app/server-rendering/render-page'

/** `index.html` with what belongs to one address in its places. What couldn't be drawn stays as the file has it. */
export function fillTemplate(
  startPage: string,
  { head, file, app, bootstrap }: RenderedPage,
  pageLinks: (file: string) => string,
): string {
  const parts: Readonly<Record<string, string>> = {
    head,
    links: file ? pageLinks(file) : '',
    app,
    bootstrap,
  }
  return startPage.replaceAll(
    /<!--(\w+)-->(.*<!--\/\1-->)?/gs,
    (place, name) => parts[name] || place,
  )
}

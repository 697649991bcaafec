import type { FirstPage } from '@/app/first-page/first-page'

/** `index.html` with what belongs to one address in its places. */
export function writeDocument(
  startPage: string,
  { head, file, app, bootstrap }: FirstPage,
  pageLinks: (file: string) => string,
): string {
  const parts: Readonly<Record<string, string>> = {
    '<!--head-->': head,
    '<!--links-->': file ? pageLinks(file) : '',
    '<!--app-->': app,
    '<!--bootstrap-->': bootstrap,
  }
  return startPage.replaceAll(/<!--\w+-->/g, (place) => parts[place] ?? place)
}

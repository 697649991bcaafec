/*
 * Renders SEO metadata as HTML for the head of a server-rendered page. The title comes first,
 * followed by the elements that `headElements` lists, with text and attribute values escaped on
 * the way.
 */
import { formatDocumentTitle, headElements, type SeoMetadata } from '@/shared/seo/document-head'

const entities: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
}

function escapeHtml(text: string): string {
  // One pass over the text, so the ampersand of an inserted entity isn't escaped again: `<`
  // becomes `&lt;`, not `&amp;lt;`.
  return text.replaceAll(/[&<>"]/g, (character) => entities[character] ?? character)
}

/** The same elements of the document head that `applySeo` updates in the browser. */
export function headMarkup(seo: SeoMetadata, pathname: string): string {
  const elements = headElements(seo, pathname).flatMap(({ tag, key: [name, key], value }) => {
    // Null tells the browser to remove an element; in fresh markup there is nothing to remove.
    if (value === null) return []
    if (tag === 'script')
      return `<script type="application/ld+json" ${name}="${key}">${value}</script>`
    const attribute = tag === 'link' ? 'href' : 'content'
    return `<${tag} ${name}="${key}" ${attribute}="${escapeHtml(value)}" />`
  })
  return [`<title>${escapeHtml(formatDocumentTitle(seo.title))}</title>`, ...elements].join('\n')
}

import { trimText } from '@/shared/contracts/tables/text'
import { parseUrl } from '@/shared/urls/parse-url'

/** The characters that are valid in a URL. */
const validUrl = /^[!#-;=?-Z_a-z~]+$/

/** Invalid characters that browsers leave unencoded. */
const invalidCharacters = /[[\]{}|\\^`]/g

/** One URL a line. */
export function readSourceLinks(text: string): string[] {
  return text.split('\n').map(trimText).filter(Boolean).map(encodeUrl)
}

/** Valid URLs stay as typed; anything that is no URL is left to the contract. */
function encodeUrl(text: string): string {
  const url = parseUrl(text)
  if (!url || validUrl.test(text)) return text
  for (const part of ['pathname', 'search', 'hash'] as const) {
    url[part] = url[part].replace(invalidCharacters, encodeURIComponent)
  }
  return url.href
}

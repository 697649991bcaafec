import { trimText } from '@/shared/contracts/tables/text'
import { parseUrl } from '@/shared/urls/parse-url'

/** The characters that are valid in a URL. */
const allowedSigns = /^[!#-;=?-Z_a-z~]+$/

/** Invalid characters that browsers leave unencoded. */
const forbiddenSigns = /[[\]{}|\\^`]/g

/** One URL a line. */
export function readSourceLinks(text: string): string[] {
  return text.split('\n').map(trimText).filter(Boolean).map(encodeAddress)
}

/** Valid URLs stay as typed; anything that is no URL is left to the contract. */
function encodeAddress(text: string): string {
  const url = parseUrl(text)
  if (!url || allowedSigns.test(text)) return text
  for (const part of ['pathname', 'search', 'hash'] as const) {
    url[part] = url[part].replace(forbiddenSigns, encodeURIComponent)
  }
  return url.href
}

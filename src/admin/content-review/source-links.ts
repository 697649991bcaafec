import { trimText } from '@/shared/contracts/tables/text'
import { parseUrl } from '@/shared/urls/parse-url'

/** Of such signs an address may consist. */
const allowedSigns = /^[!#-;=?-Z_a-z~]+$/

/** What browsers leave in an address as it is, though none may hold it. */
const forbiddenSigns = /[[\]{}|\\^`]/g

/** The links that an administrator has typed, one a line. */
export function readSourceLinks(text: string): string[] {
  return text.split('\n').map(trimText).filter(Boolean).map(encodeAddress)
}

/** What may stand as it was typed isn't touched; what is no address is left to the contract. */
function encodeAddress(text: string): string {
  const url = parseUrl(text)
  if (!url || allowedSigns.test(text)) return text
  for (const part of ['pathname', 'search', 'hash'] as const) {
    url[part] = url[part].replace(forbiddenSigns, encodeURIComponent)
  }
  return url.href
}

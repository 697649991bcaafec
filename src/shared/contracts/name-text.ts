import { trimText } from './tables/text'

/** The form in which the server keeps a name, and compares names. */
export function normalizeNameText(text: string): string {
  return trimText(text.normalize('NFC'))
}

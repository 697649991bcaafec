import { trimText } from './tables/text'

/** Normalizes names like the server does before it stores or compares them. */
export function normalizeNameText(text: string): string {
  return trimText(text.normalize('NFC'))
}

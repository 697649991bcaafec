/**
 * Converts between bytes and base64url text without padding. A character's index in this string is
 * its 6-bit value, so the order must not change.
 */
const alphabet = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_'

export function encodeBase64Url(bytes: Uint8Array): string {
  const text = btoa(String.fromCharCode(...bytes))
  return text.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '')
}

/** Lenient: a character outside the alphabet counts as "A". */
export function decodeBase64Url(text: string): Uint8Array {
  // Rounding down drops leftover bits: 2 characters hold 12 bits, which give 1 byte.
  const bytes = new Uint8Array(Math.floor((text.length * 6) / 8))
  let bits = 0
  let pendingBits = 0
  let count = 0
  for (const character of text) {
    // At most 12 bits are pending, so 16 are enough.
    bits = ((bits << 6) | Math.max(alphabet.indexOf(character), 0)) & 0xffff
    pendingBits += 6
    if (pendingBits < 8) continue
    pendingBits -= 8
    bytes[count] = (bits >> pendingBits) & 0xff
    count += 1
  }
  return bytes
}

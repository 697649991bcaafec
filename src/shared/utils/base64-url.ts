const alphabet = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_'

export function encodeBase64Url(bytes: Uint8Array): string {
  const text = btoa(String.fromCharCode(...bytes))
  return text.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '')
}

/** Forgiving: a character outside the alphabet counts as its first. */
export function decodeBase64Url(text: string): Uint8Array {
  const bytes = new Uint8Array(Math.floor((text.length * 6) / 8))
  let bits = 0
  let held = 0
  let count = 0
  for (const character of text) {
    bits = ((bits << 6) | Math.max(alphabet.indexOf(character), 0)) & 0xffff
    held += 6
    if (held < 8) continue
    held -= 8
    bytes[count] = (bits >> held) & 0xff
    count += 1
  }
  return bytes
}

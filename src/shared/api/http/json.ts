/** JSON text of a value; throws `complaint` for one that has none, such as a function or a circle. */
export function encodeJson(value: unknown, complaint: string): string {
  let text: string | undefined
  try {
    text = JSON.stringify(value)
  } catch (cause) {
    throw new TypeError(complaint, { cause })
  }
  if (text === undefined) throw new TypeError(complaint)
  return text
}

export function decodeJsonUtf8(bytes: BufferSource): unknown {
  return JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes))
}

/** The bytes of a Base64 text in its one canonical form. */
export function decodeBase64Strict(text: string): Uint8Array<ArrayBuffer> {
  const binary = atob(text)
  if (btoa(binary) !== text) throw new TypeError('Noncanonical Base64')
  return Uint8Array.from(binary, (character) => character.charCodeAt(0))
}

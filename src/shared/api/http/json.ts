/** Throws `errorMessage` for values without a JSON text, such as functions and circular objects. */
export function encodeJson(value: unknown, errorMessage: string): string {
  let text: string | undefined
  try {
    text = JSON.stringify(value)
  } catch (cause) {
    throw new TypeError(errorMessage, { cause })
  }
  if (text === undefined) throw new TypeError(errorMessage)
  return text
}

export function decodeJsonUtf8(bytes: BufferSource): unknown {
  return JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes))
}

/** Accepts only canonical Base64. */
export function decodeBase64Strict(text: string): Uint8Array<ArrayBuffer> {
  const binary = atob(text)
  if (btoa(binary) !== text) throw new TypeError('Noncanonical Base64')
  return Uint8Array.from(binary, (character) => character.charCodeAt(0))
}

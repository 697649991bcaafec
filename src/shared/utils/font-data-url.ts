/** A font's file as an address that holds it, for frames and pictures that may load nothing themselves. */
export async function fontToDataUrl(address: string | URL): Promise<string> {
  const file = await fetch(address)
  const bytes = new Uint8Array(await file.arrayBuffer())
  const text = Array.from(bytes, (byte) => String.fromCharCode(byte)).join('')
  return `data:font/woff2;base64,${btoa(text)}`
}

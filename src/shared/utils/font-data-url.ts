/** For frames and SVG images, which can't load fonts themselves. */
export async function fontToDataUrl(url: string | URL): Promise<string> {
  const file = await fetch(url)
  const bytes = new Uint8Array(await file.arrayBuffer())
  const text = Array.from(bytes, (byte) => String.fromCharCode(byte)).join('')
  return `data:font/woff2;base64,${btoa(text)}`
}

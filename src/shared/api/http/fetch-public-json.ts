import { ApiProtocolError } from '../errors/api-errors'
import { decodeJsonUtf8 } from './json'

interface Limits {
  timeoutMs: number
  maxBytes: number
}

/** Reads a public file without cookies, within limits of time and size. A file that isn't there gives null. */
export async function fetchPublicJson(
  url: string,
  { timeoutMs, maxBytes }: Limits,
  signal?: AbortSignal,
): Promise<unknown> {
  signal?.throwIfAborted()
  const exchange = new AbortController()
  const giveUp = () => exchange.abort(signal?.reason)
  signal?.addEventListener('abort', giveUp, { once: true })
  const timer = setTimeout(() => exchange.abort(), timeoutMs)
  try {
    const response = await fetch(url, {
      credentials: 'omit',
      redirect: 'error',
      cache: 'no-store',
      signal: exchange.signal,
    })
    if (response.status === 404) return null
    if (!response.ok || !response.body) throw new Error(`Update metadata HTTP ${response.status}`)
    return await readBoundedJson(response, maxBytes)
  } finally {
    clearTimeout(timer)
    signal?.removeEventListener('abort', giveUp)
  }
}

/** Stops reading as soon as the body passes its limit, so that no oversized one ever lies in memory. */
export async function readBoundedJson(response: Response, maxBytes: number): Promise<unknown> {
  const { body, status } = response
  if (!body) throw new ApiProtocolError(status, new TypeError('Public response has no body'))
  const chunks: Uint8Array<ArrayBuffer>[] = []
  let size = 0
  const reader = body.getReader()
  try {
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      size += part.value.byteLength
      if (size > maxBytes) {
        throw new ApiProtocolError(status, new TypeError('Public response exceeds size limit'))
      }
      chunks.push(part.value)
    }
  } finally {
    // A stream that has failed refuses even this; its failure is on the way already.
    await reader.cancel().catch(() => {})
  }
  const bytes = await new Blob(chunks).arrayBuffer()
  try {
    return decodeJsonUtf8(bytes)
  } catch (error) {
    throw new ApiProtocolError(status, error)
  }
}

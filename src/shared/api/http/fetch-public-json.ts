import { ApiProtocolError } from '../errors/api-errors'
import { decodeJsonUtf8 } from './json'

interface Limits {
  timeoutMs: number
  maxBytes: number
}

/** Fetches a public file without cookies. Null when there is no such file. */
export async function fetchPublicJson(
  url: string,
  { timeoutMs, maxBytes }: Limits,
  signal?: AbortSignal,
): Promise<unknown> {
  signal?.throwIfAborted()
  const request = new AbortController()
  const abort = () => request.abort(signal?.reason)
  signal?.addEventListener('abort', abort, { once: true })
  const timer = setTimeout(() => request.abort(), timeoutMs)
  try {
    const response = await fetch(url, {
      credentials: 'omit',
      redirect: 'error',
      cache: 'no-store',
      signal: request.signal,
    })
    if (response.status === 404) return null
    if (!response.ok || !response.body) throw new Error(`Update metadata HTTP ${response.status}`)
    return await readBoundedJson(response, maxBytes)
  } finally {
    clearTimeout(timer)
    signal?.removeEventListener('abort', abort)
  }
}

/** Stops reading at the limit, so that an oversized body never fills the memory. */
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
    // Rejects for a stream that has failed, whose error is already being thrown.
    await reader.cancel().catch(() => {})
  }
  const bytes = await new Blob(chunks).arrayBuffer()
  try {
    return decodeJsonUtf8(bytes)
  } catch (error) {
    throw new ApiProtocolError(status, error)
  }
}

export interface NativeRequest {
  url: string
  method: string
  headers: Record<string, string>
  body: string | undefined
}

export interface NativeReply {
  status: number
  headers: Record<string, string>
  /** The body in Base64, JSON too: the shell must not parse it, as the stock plugin would. */
  data: unknown
}

/** One request through the phone shell, which keeps the session's cookie and knows no CORS. */
export async function requestThroughShell(request: NativeRequest): Promise<NativeReply> {
  const { CapacitorHttp } = await import('@capacitor/core')
  const { url, method, headers, body } = request
  return CapacitorHttp.request({
    url,
    method,
    headers,
    ...(body === undefined ? {} : { data: body }),
    responseType: 'arraybuffer',
    disableRedirects: true,
  })
}

import { loadScript } from '@/shared/ui/on-demand/load-script'

interface NativeRequest {
  url: string
  method: string
  headers: Record<string, string>
  body: string | undefined
}

export interface NativeReply {
  status: number
  headers: Record<string, string>
  /** The body in Base64. The stock Capacitor plugin returns JSON bodies already parsed. */
  data: unknown
}

/** Requests of the native app's own HTTP client keep the session cookie, and need no CORS. */
export async function sendNativeRequest(request: NativeRequest): Promise<NativeReply> {
  const { CapacitorHttp } = await loadScript(() => import('./capacitor-plugins'))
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

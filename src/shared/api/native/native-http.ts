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
  /** The body in Base64, as asked for; or a JSON body already parsed, as the stock plugin hands it over. */
  data: unknown
}

/** One request through the phone shell, which keeps the session's cookie and knows no CORS. */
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

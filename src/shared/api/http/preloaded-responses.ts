interface PreloadedResponse {
  status: number
  headers: Headers
  body: ArrayBuffer
}

declare global {
  interface Window {
    /**
     * Responses to the requests that `index.html` sends before the scripts load, by URL. Undefined when a request has
     * failed, or another tab has signed in or out since.
     */
    preloadedResponses?: Record<string, () => Promise<PreloadedResponse | undefined>>
  }
}

/** Measured from the start of the page load. */
const maxAgeMs = 30_000

/** Each response is used once: a second request is a refetch. */
export function takePreloadedResponse(
  url: string,
): Promise<PreloadedResponse | undefined> | undefined {
  const response = globalThis.window?.preloadedResponses?.[url]
  if (!response || performance.now() > maxAgeMs) return undefined
  delete window.preloadedResponses?.[url]
  return response()
}

/** They are stale once somebody signs in or out. */
export function clearPreloadedResponses(): void {
  delete globalThis.window?.preloadedResponses
}

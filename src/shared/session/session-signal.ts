let controller = new AbortController()

/**
 * Aborts when the user signs out or changes. Commands use this signal instead of one for their page, so that they are
 * finished when the viewer navigates on.
 */
export function sessionSignal(): AbortSignal {
  return controller.signal
}

export function abortSessionRequests(): void {
  controller.abort()
  controller = new AbortController()
}

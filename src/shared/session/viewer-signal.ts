let stay = new AbortController()

/**
 * Fires when the viewer signs out, or when somebody else or nobody turns out to be there. What is sent in the
 * viewer's name listens to this and not to its page: whoever looks at the next page still wants it to arrive.
 */
export function viewerSignal(): AbortSignal {
  return stay.signal
}

export function endViewerCommands(): void {
  stay.abort()
  stay = new AbortController()
}

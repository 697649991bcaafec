let stay = new AbortController()

/**
 * Fires when the viewer signs out, or when another person or a guest has taken their place. What is sent in the
 * viewer's name listens to this and not to its page: a viewer who goes on to the next page still wants it to arrive.
 */
export function sessionSignal(): AbortSignal {
  return stay.signal
}

export function abortSessionRequests(): void {
  stay.abort()
  stay = new AbortController()
}

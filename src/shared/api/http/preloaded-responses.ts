/** A reply whose body has been read. */
interface Answer {
  status: number
  headers: Headers
  body: ArrayBuffer
}

declare global {
  interface Window {
    /**
     * By address, what `index.html` has asked while the scripts were on their way. Resolves to undefined when there was
     * no reply, or when another tab has signed in or out since.
     */
    firstAnswers?: Record<string, () => Promise<Answer | undefined>>
  }
}

/** The start may come late, and the viewer may have gone on to another page. By then the answers are old. */
const longestUseMs = 30_000

/** The answer to a question that left with the document. It serves once: whoever asks again wants to hear what is new. */
export function takePreloadedResponse(address: string): Promise<Answer | undefined> | undefined {
  const answer = globalThis.window?.firstAnswers?.[address]
  if (!answer || performance.now() > longestUseMs) return undefined
  delete window.firstAnswers?.[address]
  return answer()
}

/** Before a sign-in or sign-out: what was said before it is no longer true. */
export function clearPreloadedResponses(): void {
  delete globalThis.window?.firstAnswers
}

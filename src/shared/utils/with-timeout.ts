/** Phone shells, Telegram and televisions don't always answer. Nobody waits for them any longer than this. */
const longestWaitMs = 3000

/** What has been asked for, or undefined when it doesn't come in time. */
export function withTimeout<Answer>(answer: Promise<Answer>): Promise<Answer | undefined> {
  const silence = new Promise<undefined>((resolve) => setTimeout(resolve, longestWaitMs))
  return Promise.race([answer, silence])
}

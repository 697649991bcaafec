const timeoutMs = 3000

/** Resolves to undefined after the timeout. For native apps, Telegram and cast devices, which don't always respond. */
export function withTimeout<Result>(promise: Promise<Result>): Promise<Result | undefined> {
  const timeout = new Promise<undefined>((resolve) => setTimeout(resolve, timeoutMs))
  return Promise.race([promise, timeout])
}

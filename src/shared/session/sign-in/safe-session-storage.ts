// What a sign-in leaves in its tab while the viewer is at Google or in Telegram. A browser that denies the
// storage keeps nothing: such a sign-in ends with its page.

export function readSessionStorage(key: string): string | null {
  try {
    return sessionStorage.getItem(key)
  } catch {
    return null
  }
}

/** Null takes the note away. */
export function writeSessionStorage(key: string, text: string | null): void {
  try {
    if (text === null) sessionStorage.removeItem(key)
    else sessionStorage.setItem(key, text)
  } catch {}
}

const storageKey = 'vantik_social_promo_shown_at'

/** When this browser last showed the invitation, as a Unix timestamp in milliseconds. */
export function readSocialPromoShownAt(): number | null {
  const stored = localStorage.getItem(storageKey)
  if (stored === null) return null
  const time = Number(stored)
  if (!Number.isSafeInteger(time) || time < 0 || String(time) !== stored) {
    throw new TypeError('Invalid social promotion timestamp')
  }
  return time
}

export function writeSocialPromoShownAt(time: number): void {
  localStorage.setItem(storageKey, String(time))
}

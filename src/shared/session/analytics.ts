import { isNativeShell } from '@/shared/api/native/platform'

// No analytics service is connected: nothing is sent.

interface AnalyticsEvent {
  action?: string
  parameters?: Record<string, string | number | null>
}

/** Events are sent with the next page view. */
let queue: AnalyticsEvent[] = []

export function analyticsAllowed(): boolean {
  if (typeof window === 'undefined' || isNativeShell()) return false
  const { doNotTrack, globalPrivacyControl } = navigator as Navigator & {
    globalPrivacyControl?: boolean
  }
  return doNotTrack !== '1' && globalPrivacyControl !== true
}

export function trackEvent(event: AnalyticsEvent): void {
  if (analyticsAllowed()) queue.push(event)
}

/** Null for pages that aren't public, which are never tracked. */
export function trackPageView(url: string | null): void {
  if (url === null || !analyticsAllowed()) return
  const events = queue
  queue = []
  events.forEach(sendAnalyticsEvent)
}

export function sendAnalyticsEvent(_event?: AnalyticsEvent): void {}

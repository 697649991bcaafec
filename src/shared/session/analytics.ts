import { isNativeShell } from '@/shared/api/native/platform'

// The places where an analytics service would plug in. Nothing is sent.

interface AnalyticsEvent {
  action?: string
  parameters?: Record<string, string | number | null>
}

/** Events since the last page view with an address: they go out with the next one. */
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

/** Pages that aren't public have no address here and aren't counted. */
export function trackPageView(address: string | null): void {
  if (address === null || !analyticsAllowed()) return
  const events = queue
  queue = []
  events.forEach(sendAnalyticsEvent)
}

export function sendAnalyticsEvent(_event?: AnalyticsEvent): void {}

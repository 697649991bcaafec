import { withTimeout } from '@/shared/utils/with-timeout'
import { Browser } from './capacitor-plugins'

/** The native app doesn't always report that the browser has opened, hence the timeout. */
export async function openInAppBrowser(url: string): Promise<void> {
  await withTimeout(Browser.open({ url }))
}

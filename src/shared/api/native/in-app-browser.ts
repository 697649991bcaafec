import { withTimeout } from '@/shared/utils/with-timeout'
import { Browser } from './capacitor-plugins'

/** Opens the browser that lies over the app. The shell doesn't always say when it has. */
export async function openInAppBrowser(url: string): Promise<void> {
  await withTimeout(Browser.open({ url }))
}

import { Browser } from './native-plugins'

const longestWaitMs = 3000

/** Opens the browser that lies over the app. The shell doesn't always say when it has: nobody waits for that for long. */
export async function openInAppBrowser(url: string): Promise<void> {
  const silence = new Promise((resolve) => setTimeout(resolve, longestWaitMs))
  await Promise.race([Browser.open({ url }), silence])
}

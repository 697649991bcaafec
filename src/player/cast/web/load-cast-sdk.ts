/*
 * Loads the Cast script and configures its context once for the page. Callers share one promise,
 * which is dropped on rejection so that the next call starts again. A browser that can't cast is a
 * result of false, not a failure, so that answer is kept.
 */
import { castSdkUrl } from '@/shared/env'
import { castSdk, castWindow } from './cast-sdk'

let loading: Promise<boolean> | undefined

/** Resolves with whether this browser can cast. The next call retries after a failure. */
export function loadCastSdk(): Promise<boolean> {
  loading ??= requestSdk().catch((error: unknown) => {
    loading = undefined
    throw error
  })
  return loading
}

function requestSdk(): Promise<boolean> {
  return new Promise((resolve, reject) => {
    const page = castWindow()
    page.__onGCastApiAvailable = (isAvailable) => {
      // An error thrown here would end up in the SDK's own call and leave the promise pending, so
      // it is turned into a rejection.
      try {
        if (isAvailable) prepareContext()
        resolve(isAvailable)
      } catch (error) {
        reject(error)
      }
    }
    if (page.cast?.framework) {
      page.__onGCastApiAvailable(true)
      return
    }
    const script = document.createElement('script')
    script.async = true
    script.src = castSdkUrl()
    script.addEventListener('error', () => {
      script.remove()
      reject(new Error('Google Cast SDK failed to load'))
    })
    document.head.append(script)
  })
}

function prepareContext(): void {
  const { cast, chrome } = castSdk()
  cast.framework.CastContext.getInstance().setOptions({
    receiverApplicationId: chrome.cast.media.DEFAULT_MEDIA_RECEIVER_APP_ID,
    autoJoinPolicy: chrome.cast.AutoJoinPolicy.PAGE_SCOPED,
    resumeSavedSession: false,
  })
}

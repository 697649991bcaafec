import { Capacitor, registerPlugin } from '@capacitor/core'

/**
 * The only module that imports Capacitor. Load it lazily, and only inside the native app.
 *
 * Never resolve a promise with a plugin: plugins are proxies with a method for every name, so they look like promises.
 */
export { App } from '@capacitor/app'
export { Browser } from '@capacitor/browser'
export { CapacitorHttp } from '@capacitor/core'
export { StatusBar } from '@capacitor/status-bar'
export { LiveUpdate } from '@capawesome/capacitor-live-update'

/** The Android app's own plugin for the installed version. */
export const NativeAppUpdate = registerPlugin<{ getInstallation: () => Promise<unknown> }>(
  'NativeAppUpdate',
)

/** The Android app's own plugin for Google Cast. `src/player/cast/` has its type. */
export const NativeCast: unknown = registerPlugin('NativeCast')

export function isNativeCastAvailable(): boolean {
  return Capacitor.getPlatform() === 'android' && Capacitor.isPluginAvailable('NativeCast')
}

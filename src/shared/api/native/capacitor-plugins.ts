import { Capacitor, registerPlugin } from '@capacitor/core'

/**
 * Everything that the client uses of the phone shell's libraries; no other module imports one.
 * Import it on demand and inside the shell only: browsers never load it.
 * A plugin answers to every name, `then` among them, so never let a promise resolve with one.
 */
export { App } from '@capacitor/app'
export { Browser } from '@capacitor/browser'
export { CapacitorHttp } from '@capacitor/core'
export { StatusBar } from '@capacitor/status-bar'
export { LiveUpdate } from '@capawesome/capacitor-live-update'

/** The Android app's own plugin: it says which version is installed. */
export const NativeAppUpdate = registerPlugin<{ getInstallation: () => Promise<unknown> }>(
  'NativeAppUpdate',
)

/** The Android app's own plugin that plays on televisions. What it offers is for the player to say. */
export const NativeCast: unknown = registerPlugin('NativeCast')

export function isNativeCastAvailable(): boolean {
  return Capacitor.getPlatform() === 'android' && Capacitor.isPluginAvailable('NativeCast')
}

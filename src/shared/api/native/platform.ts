type ShellPlatform = 'android' | 'ios' | 'web'

interface ShellGlobals {
  androidBridge?: unknown
  webkit?: { messageHandlers?: { bridge?: unknown } }
}

/** Detects Capacitor's web view by its globals, without loading Capacitor. */
export function shellPlatform(): ShellPlatform {
  const page = globalThis as ShellGlobals
  if (page.androidBridge) return 'android'
  if (page.webkit?.messageHandlers?.bridge) return 'ios'
  return 'web'
}

export function isNativeShell(): boolean {
  return shellPlatform() !== 'web'
}

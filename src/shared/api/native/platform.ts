type ShellPlatform = 'android' | 'ios' | 'web'

interface ShellGlobals {
  androidBridge?: unknown
  webkit?: { messageHandlers?: { bridge?: unknown } }
}

/** Where the client runs, by the marks that the shell leaves in its web view. Needs none of its runtime. */
export function shellPlatform(): ShellPlatform {
  const page = globalThis as ShellGlobals
  if (page.androidBridge) return 'android'
  if (page.webkit?.messageHandlers?.bridge) return 'ios'
  return 'web'
}

export function isNativeShell(): boolean {
  return shellPlatform() !== 'web'
}

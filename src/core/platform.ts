interface PhoneWindow {
  androidBridge?: unknown
  webkit?: { messageHandlers?: { bridge?: unknown } }
}

export function platform(): 'android' | 'ios' | 'web' {
  const shell = globalThis as PhoneWindow
  if (shell.androidBridge) return 'android'
  return shell.webkit?.messageHandlers?.bridge ? 'ios' : 'web'
}

/** Whether the page runs inside the phone shell. */
export const isNativeShell = () => platform() !== 'web'

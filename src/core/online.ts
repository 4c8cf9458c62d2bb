/**
 * Whether the browser reports a network connection. Only false is reliable. Returns true when the browser cannot tell.
 */
export const isDeviceOnline = () => globalThis.navigator?.onLine !== false

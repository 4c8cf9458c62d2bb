/** What the browser reports. Only "offline" is reliable; true when the browser cannot tell. */
export const isDeviceOnline = () => globalThis.navigator?.onLine !== false

/** The browser's own word, which only a "no" can be trusted of. True where it cannot tell. */
export const isDeviceOnline = () => globalThis.navigator?.onLine !== false

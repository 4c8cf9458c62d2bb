/**
 * Key by which the service recognises a repeated request. On plain http pages, browsers offer no `crypto.randomUUID`.
 */
export const newRepeatKey = () => crypto.randomUUID?.() ?? `${Date.now()}-${Math.random().toString(36).slice(2, 10)}`

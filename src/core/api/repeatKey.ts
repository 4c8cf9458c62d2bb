/** By this key the service recognises a request that is sent again. On plain http addresses the browser gives no random ids. */
export const newRepeatKey = () => crypto.randomUUID?.() ?? `${Date.now()}-${Math.random().toString(36).slice(2, 10)}`

/** One leading "/", never two, and only characters that an address may hold. */
const SAFE_APP_PATH_PATTERN = /^\/(?!\/)[\w\-.~!$&'()*+,;=:@/%?#[\]]*$/

/** Links in pushes, notifications and alerts come from outside; only paths of this application are followed. */
const isSafeAppDeepLink = (link: string) => SAFE_APP_PATH_PATTERN.test(link.trim())

export function normalizeSafeAppDeepLink(link: unknown, fallback: string | null = null) {
  return typeof link === 'string' && isSafeAppDeepLink(link) ? link.trim() : fallback
}

export function openSafeAppDeepLink(link: unknown, navigate?: (path: string) => void) {
  const path = normalizeSafeAppDeepLink(link)
  if (!path || typeof window === 'undefined') return false
  if (navigate) navigate(path)
  else window.location.assign(path)
  return true
}

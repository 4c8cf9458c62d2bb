/** Exactly one leading "/", and only characters that are allowed in a URL. */
const SAFE_APP_PATH_PATTERN = /^\/(?!\/)[\w\-.~!$&'()*+,;=:@/%?#[\]]*$/

/**
 * Whether the link is a path of this application. Links in push messages, notifications and alerts come from outside,
 * so no other links are followed.
 */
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

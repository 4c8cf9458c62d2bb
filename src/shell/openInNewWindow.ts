/** How long an answer may take whose address is to be opened: later the browser no longer allows it. */
export const OPENING_LIMIT_MS = 4000

/** Opens a page of somebody else's, which learns nothing of this one. Browsers allow it only within seconds of a press. */
export function openInNewWindow(href: string) {
  const link = Object.assign(document.createElement('a'), { href, target: '_blank', rel: 'noopener noreferrer' })
  document.body.append(link)
  link.click()
  link.remove()
}

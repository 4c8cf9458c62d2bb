/** How long a request for a URL may take if the URL is to be opened: browsers block new windows later after a click. */
export const OPENING_LIMIT_MS = 4000

/** Opens an external page, which gets no access to this one. Browsers only allow it within seconds of a click. */
export function openInNewWindow(href: string) {
  const link = Object.assign(document.createElement('a'), { href, target: '_blank', rel: 'noopener noreferrer' })
  document.body.append(link)
  link.click()
  link.remove()
}

import { phone } from '../../core/phoneBridge.ts'
import { isNativeShell } from '../../core/platform.ts'

/** Chrome allows a new window until 5 s after the click. */
const CLICK_LIMIT_MS = 4000

/**
 * Opens a page outside this application. Call it right from the click, because browsers allow no new window after a
 * request. The window waits until its URL is found, and closes if that fails.
 *
 * Returns the window, or null in the phone shell, where the phone's browser opens the page.
 *
 * @param portal Name of a portal's window, which is used again. Only a portal gets access to this page.
 */
export async function openInNewWindow(findUrl: () => Promise<string>, portal?: string): Promise<Window | null> {
  if (isNativeShell()) {
    phone.openUrl(await findUrl())
    return null
  }
  const opened = openWindow('', portal)
  if (portal) {
    // It may already be open behind this window.
    opened.focus()
  } else {
    opened.opener = null
    // Stays visible if the browser saves the file instead of showing it.
    opened.document.body.textContent = 'Opening… If a file is saved instead, you can close this window.'
  }
  try {
    const url = await findUrl()
    if (opened.closed) throw new Error('The new window was closed before the page could open.')
    opened.location.replace(url)
    return opened
  } catch (error) {
    opened.close()
    throw error
  }
}

/**
 * Opens a file, which the browser may save instead. Chrome and Edge then close the new window themselves, but only if it
 * has opened with the file's URL. If finding it takes too long, the window opens before.
 */
export async function openFile(findUrl: () => Promise<string>): Promise<void> {
  if (isNativeShell() || !('userAgentData' in navigator)) {
    await openInNewWindow(findUrl)
    return
  }
  const search = findUrl()
  const limit = new Promise<null>((resolve) => setTimeout(resolve, CLICK_LIMIT_MS, null))
  const url = await Promise.race([search, limit])
  if (url) openWindow(url).opener = null
  else await openInNewWindow(() => search)
}

function openWindow(url: string, name = '_blank'): Window {
  const opened = window.open(url, name)
  if (!opened) throw new Error('Your browser blocked the window. Allow pop-ups for this site and try again.')
  return opened
}

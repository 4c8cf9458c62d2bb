/**
 * Returns the parsed URL; null when the text is not a URL. `URL.parse` and `URL.canParse` are missing in older browsers
 * that offices still use.
 */
export function parseUrl(text: string): URL | null {
  try {
    return new URL(text)
  } catch {
    return null
  }
}

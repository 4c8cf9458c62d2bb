/** Null for what is no address. `URL.parse` and `URL.canParse` are missing in browsers that offices still have. */
export function parseUrl(text: string): URL | null {
  try {
    return new URL(text)
  } catch {
    return null
  }
}

const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }

/** A text as it may stand in XML, HTML and their attributes. */
export const escapeXml = (text: string) => text.replaceAll(/[&<>"']/g, (character) => ESCAPES[character]!)

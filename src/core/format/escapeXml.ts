const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }

// oxlint-disable-next-line no-control-regex -- XML forbids these characters, also when escaped
const FORBIDDEN = /[\u0000-\u0008\u000b\u000c\u000e-\u001f\ufffe\uffff]/g

/**
 * A text as it may stand in XML, HTML and their attributes. Control characters, which come along when text is copied
 * from a PDF, are left out: one of them would make the whole file unreadable.
 */
export const escapeXml = (text: string) =>
  text.replaceAll(FORBIDDEN, '').replaceAll(/[&<>"']/g, (character) => ESCAPES[character]!)

/** Removes characters that would break the SVG markup. */
const plain = (text: string) => text.replace(/[<>&"]/g, '')

/**
 * Takes the background first and returns the drawing function, so both exported builders share one
 * layout and differ only in colour.
 */
const drawPortrait = (background: string) => (name: string, initials: string) => {
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="320" height="400" viewBox="0 0 320 400">
<rect width="320" height="400" fill="${background}"/>
<circle cx="160" cy="140" r="64" fill="#64748b"/>
<rect x="80" y="220" width="160" height="120" rx="80" fill="#64748b"/>
<text x="160" y="360" text-anchor="middle" font-family="Georgia, serif" font-size="16" fill="#0f172a">${plain(name)}</text>
<text x="160" y="382" text-anchor="middle" font-family="sans-serif" font-size="12" fill="#64748b">${plain(initials)}</text>
</svg>`
  // Encoding is needed because a raw "#" from the colours would start a URL fragment and cut the
  // image off. It also carries names outside ASCII.
  return `data:image/svg+xml;charset=utf-8,${encodeURIComponent(drawing)}`
}

export const buildDemoAdmissionPortrait = drawPortrait('#e8eef7')
export const buildDemoCandidatePortrait = drawPortrait('#eef2f7')

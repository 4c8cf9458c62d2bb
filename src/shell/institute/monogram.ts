/*
 * Builds an SVG tile as text and packs it into a data URL, so that an `img` can show it without a
 * request.
 */
import { escapeXml } from '../../core/format/escapeXml.ts'
import { firstCharacters } from '../../core/format/names.ts'

/** Returns the data URL of an image that shows up to three letters on a coloured tile. */
export function monogramDataUrl(text: string, hue: number) {
  // Cut before escaping, so that an entity such as `&amp;` counts as one character and is never
  // split.
  const letters = firstCharacters(text.trim(), 3).toUpperCase() || 'TV'
  // The second colour lies 42 degrees further round the hue circle: 350 gives 392 % 360 = 32.
  const svg = [
    '<svg xmlns="http://www.w3.org/2000/svg" width="128" height="128" viewBox="0 0 128 128">',
    '<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1">',
    `<stop offset="0%" stop-color="oklch(0.58 0.13 ${hue})"/>`,
    `<stop offset="100%" stop-color="oklch(0.42 0.11 ${(hue + 42) % 360})"/>`,
    '</linearGradient></defs>',
    '<rect width="128" height="128" rx="28" fill="url(#g)"/>',
    '<text x="64" y="72" text-anchor="middle" font-family="system-ui,Segoe UI,sans-serif" font-size="42"',
    ` font-weight="700" fill="white">${escapeXml(letters)}</text>`,
    '</svg>',
  ]
  // Encoding is required: the bare `#` in `url(#g)` would start the URL's fragment and cut off the
  // image.
  return `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg.join(''))}`
}

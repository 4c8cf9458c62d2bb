/** A placeholder photo: initials on a colour derived from the name. */
export function drawInitials(name: string): string {
  // Takes the first letter of each word and keeps two at most: "Town Football Club" gives TF, and
  // a single word gives one letter.
  const initials = name
    .split(' ')
    .map((word) => word.slice(0, 1))
    .join('')
    .slice(0, 2)
  // The same name always gives the same hue. "Asha Rao" has 8 characters: 376 + 65 * 31 + 111 * 17
  // = 4278, and 4278 % 360 = 318. The name must not be empty, or the hue is not a number.
  const hue = (name.length * 47 + name.charCodeAt(0) * 31 + name.charCodeAt(name.length - 1) * 17) % 360
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="384" height="384">
  <rect width="96" height="96" fill="hsl(${hue} 45% 42%)"/>
  <text x="48" y="50" fill="#fff" font-family="system-ui, sans-serif" font-size="38" font-weight="600"
    text-anchor="middle" dominant-baseline="middle">${initials}</text>
</svg>`
}

/** The school's logo: a neem leaf on green. */
export function drawLeaf(): string {
  // The veins have the colour of the background and are drawn after the leaf, so they look cut out
  // of it.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="192" height="192">
  <rect width="96" height="96" fill="#1f6b4a"/>
  <path d="M22 74C20 40 42 20 76 20c2 34-16 56-54 54Z" fill="#d9efc2"/>
  <path d="M22 74 60 36M36 60V44M46 50V32M38 58h18M48 48h18" fill="none" stroke="#1f6b4a" stroke-width="3"
    stroke-linecap="round"/>
</svg>`
}

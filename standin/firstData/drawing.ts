/** A portrait of somebody who was never photographed: initials on a colour of their own. */
export function drawInitials(name: string): string {
  const initials = name
    .split(' ')
    .map((word) => word.slice(0, 1))
    .join('')
    .slice(0, 2)
  const hue = (name.length * 47 + name.charCodeAt(0) * 31 + name.charCodeAt(name.length - 1) * 17) % 360
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="384" height="384">
  <rect width="96" height="96" fill="hsl(${hue} 45% 42%)"/>
  <text x="48" y="50" fill="#fff" font-family="system-ui, sans-serif" font-size="38" font-weight="600"
    text-anchor="middle" dominant-baseline="middle">${initials}</text>
</svg>`
}

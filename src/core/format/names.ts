/** The first character of each word of the name, at most `count` of them. */
export function initialsOf(name: string, count: number): string {
  // By whole characters: half an emoji would break every URL it is put into.
  const initials = name.split(' ').map((word) => Array.from(word)[0] ?? '')
  return Array.from(initials.join('')).slice(0, count).join('')
}

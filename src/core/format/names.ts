/**
 * The first `count` characters of the text. Never cuts an emoji in half, because half an emoji breaks any URL that
 * contains it.
 */
export const firstCharacters = (text: string, count: number) => Array.from(text).slice(0, count).join('')

/** The first character of each word of the name, at most `count` of them. */
export function initialsOf(name: string, count: number): string {
  const initials = name.split(/\s+/).map((word) => firstCharacters(word, 1))
  return firstCharacters(initials.join(''), count)
}

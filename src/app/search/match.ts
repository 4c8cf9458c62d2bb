import { soughtWords } from '../../core/format/searchText.ts'
import type { SearchGroup, SearchItem } from './items.ts'

/**
 * The entries in which every typed word occurs: anywhere in the label, or at the start of another word. Names that
 * begin with the text come first. Where there are none, those that are spelled alike.
 */
export function matchGroups(groups: readonly SearchGroup[], text: string): SearchGroup[] {
  const typed = soughtWords(text)
  const matched = (match: typeof matchItems) =>
    groups
      .map(({ heading, items }) => ({ heading, items: typed.length > 0 ? match(items, typed) : items }))
      .filter(({ items }) => items.length > 0)
  const found = matched(matchItems)
  if (found.length > 0 || !isSpelledSomehow(text)) return found
  return matched(matchAlike).map(({ heading, items }) => ({ heading: `Similar · ${heading}`, items }))
}

/** As many characters of an id as other pages show. Fewer would also find students whom nobody means. */
const SHOWN_ID_LENGTH = 8

/** A class without its section has no mark before it. */
const occursIn =
  ({ label, words, studentId }: SearchItem) =>
  (word: string) =>
    label.toLowerCase().includes(word) ||
    words.includes(` ${word}`) ||
    words.includes(` :${word}`) ||
    (word.length >= SHOWN_ID_LENGTH && studentId?.startsWith(word))

function matchItems(items: readonly SearchItem[], typed: readonly string[]) {
  const [first = ''] = typed
  const leading: SearchItem[] = []
  const others: SearchItem[] = []
  for (const item of items) {
    const label = item.label.toLowerCase()
    if (!typed.every(occursIn(item))) continue
    if (label.startsWith(first) || label.includes(` ${first}`)) leading.push(item)
    else others.push(item)
  }
  return [...leading, ...others]
}

/** Whether a name may have been meant that is written otherwise. Three letters alone resemble too many. */
export const isSpelledSomehow = (text: string) => soughtWords(text).some((word) => /^\p{L}{4,}$/u.test(word))

function matchAlike(items: readonly SearchItem[], typed: readonly string[]) {
  return items.filter((item) => {
    const occurs = occursIn(item)
    const names = sound(item.label.toLowerCase()).split(' ')
    return typed.every(
      (word) => occurs(word) || (/^\p{L}{3,}$/u.test(word) && names.some((name) => beginsAlike(name, sound(word)))),
    )
  })
}

/** "Meera" is often written "Mira", and "Annand" "Anand". */
const sound = (name: string) => name.replaceAll('ee', 'i').replaceAll('oo', 'u').replace(/(.)\1/g, '$1')

/** "Ananya" begins like "anaya", "Chauhan" like "chowhan": one letter is other, missing or too many, or two of many. */
function beginsAlike(name: string, typed: string) {
  // How many letters of `typed` so far differ from the first 0, 1, 2 … of the name.
  let differing = Array.from({ length: name.length + 1 }, (_, length) => length)
  for (const letter of typed) {
    const before = differing
    differing = [before[0]! + 1]
    for (let length = 1; length <= name.length; length++) {
      const other = before[length - 1]! + (name[length - 1] === letter ? 0 : 1)
      differing.push(Math.min(other, before[length]! + 1, differing[length - 1]! + 1))
    }
  }
  return Math.min(...differing) <= (typed.length < 7 ? 1 : 2)
}

import { soughtWords } from '../../core/format/searchText.ts'
import type { SearchGroup, SearchItem } from './items.ts'

/**
 * Finds the entries that contain every typed word: anywhere in the label, or at the start of one of their search words.
 * Entries with a word in the label that begins with the first typed word come first. If nothing is found, looks for
 * similar spellings.
 */
export function matchGroups(groups: readonly SearchGroup[], text: string): SearchGroup[] {
  const typed = soughtWords(text)
  const matched = (match: typeof matchItems) =>
    groups
      .map(({ heading, items }) => ({ heading, items: typed.length > 0 ? match(items, typed) : items }))
      .filter(({ items }) => items.length > 0)
  const found = matched(matchItems)
  if (found.length > 0 || !mayBeMisspelled(text)) return found
  return matched(matchAlike).map(({ heading, items }) => ({ heading: `Similar · ${heading}`, items }))
}

/**
 * Number of characters that pages show of an id. Typed ids need at least as many, because fewer would find unrelated
 * students.
 */
const SHOWN_ID_LENGTH = 8

/** Whether the text is an id, or the piece of one that pages show. Eight digits are more likely a phone number. */
export const startsLikeId = (text: string) => /^(?!\d{8}$)[\da-f]{8}(-[\da-f-]*)?$/i.test(text.trim())

/**
 * Returns a function that checks whether a word occurs in the item. In `words`, a class begins with a colon, such as
 * ":7-b". The user types "7" without a colon, so the function looks for both "7" and ":7".
 */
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

/** Whether the text may be a name with a different spelling. Words of three letters are similar to too many names. */
export const mayBeMisspelled = (text: string) => soughtWords(text).some((word) => /^\p{L}{4,}$/u.test(word))

function matchAlike(items: readonly SearchItem[], typed: readonly string[]) {
  return items.filter((item) => {
    const occurs = occursIn(item)
    const names = sound(item.label.toLowerCase()).split(' ')
    return typed.every(
      (word) => occurs(word) || (/^\p{L}{3,}$/u.test(word) && names.some((name) => beginsAlike(name, sound(word)))),
    )
  })
}

/** Returns the name in a simplified spelling, which is the same for "Meera" and "Mira", or "Annand" and "Anand". */
const sound = (name: string) => name.replaceAll('ee', 'i').replaceAll('oo', 'u').replace(/(.)\1/g, '$1')

/**
 * Whether the name begins with something similar to `typed`: one letter may differ, be missing or be added, or two in
 * longer words. "anaya" finds "Ananya", "chowhan" finds "Chauhan".
 */
function beginsAlike(name: string, typed: string) {
  // The edit distance between the typed letters so far and the first 0, 1, 2 … letters of the name.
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

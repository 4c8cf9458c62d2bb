import { withUsualDigits } from './digits.ts'
import { lastTenDigits } from './phone.ts'

/**
 * Removes line breaks and double spaces, which pasted names often contain, and writes each letter in the one way in
 * which requests send it: keyboards write the "फ़" of "फ़ातिमा" as one character or as two.
 */
export const singleSpaced = (text: string) => text.normalize('NFC').trim().replace(/\s+/g, ' ')

export const isSameText = (one: string | null | undefined, other: string) =>
  singleSpaced(one ?? '').toLowerCase() === singleSpaced(other).toLowerCase()

/**
 * Lower-case text with each class in one notation: "Class 7 · Sec B" → "class :7-b", "7b" and "7 b" → ":7-b", "LKG" →
 * ":lkg-".
 */
export const searchable = (text: string) =>
  singleSpaced(withUsualDigits(text))
    .toLowerCase()
    .replace(/\s?[-–·]\s?(?:sec(?:tion)? )?/g, '-')
    .replace(/(?<=\d) sec(?:tion)?(?: |$)|(?:^| )sec(?:tion)? (?=[a-z]\b)/g, '-')
    .replace(/\b(class|grade|std|standard)[ -](\d{1,2})(?!\d)(?:-| (?=[a-z]\b))?/g, '$1 :$2-')
    .replace(/(^| )(\d{1,2})(?:-(?=[a-z])| ?(?=[a-z]\b))/g, '$1:$2-')
    .replace(/(^| )(nursery|lkg|ukg)\b(?:-| (?=[a-z]\b))?/g, '$1:$2-')

/** The search words. Each must occur, in any order. A class counts as one word. */
export const soughtWords = (typed: string) =>
  searchable(typed)
    .replace(/\b(class|grade|std|standard) (?=:)/g, '')
    .split(' ')
    .filter(Boolean)

/** Letters with a dot below, such as "फ़". Older records may contain them as one character or as two. */
const DOTTED_LETTER = /[\u0929\u0931\u0934]|.[\u093c\u09bc\u0a3c\u0b3c]/

/**
 * The text to send to the service, which finds only one word and no class: the longest word typed, or the whole phone
 * number. Of "फ़ातिमा" only "ातिमा" is sent, which finds both ways of writing it. Filter the answer with `searchFor`.
 */
export function requestedWord(typed = ''): string | undefined {
  if (isPhoneLike(typed)) return singleSpaced(withUsualDigits(typed))
  const words = soughtWords(typed).filter((word) => !word.startsWith(':'))
  const parts = words.flatMap((word) => word.split(DOTTED_LETTER)).filter(Boolean)
  return parts.toSorted((a, b) => b.length - a.length)[0]
}

/** "Rao 7-B" → "7" */
export const requestedClass = (typed = ''): string | undefined => /(?:^| ):(\w+)-/.exec(searchable(typed))?.[1]

/**
 * Like `requestedWord`, for lists of people in classes. If the text contains a class, no name is sent, because the
 * other word may be a section, such as "rose" in "5 rose".
 */
export const requestedName = (typed = '') => (requestedClass(typed) ? undefined : requestedWord(typed))

const isPhoneLike = (text: string) => /^[\d\s()+.-]*\d[\d\s()+.-]*$/.test(withUsualDigits(text))

/**
 * Returns a filter for the typed text: `rows.filter(({ name, phone }) => isFound([name, phone]))`. "rao anil" finds
 * "Anil Rao", and "9000001234" finds "+91 90000 01234", and the other way round. Class and section must be in one of
 * the texts, as the screen shows them.
 */
export function searchFor(typed = '') {
  const words = soughtWords(typed)
  const digits = isPhoneLike(typed) ? lastTenDigits(typed) : null
  return (texts: readonly (string | null | undefined)[]) => {
    if (words.length === 0) return true
    const given = texts.filter((text) => text != null)
    const known = given.map(searchable)
    return (
      words.every((word) => known.some((text) => text.includes(word))) ||
      (digits !== null && given.some((text) => isPhoneLike(text) && lastTenDigits(text).includes(digits)))
    )
  }
}

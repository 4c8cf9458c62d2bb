import { lastTenDigits } from './phone.ts'

/** Pasted names bring line breaks and doubled blanks along. */
export const singleSpaced = (text: string) => text.trim().replace(/\s+/g, ' ')

export const isSameText = (one: string | null | undefined, other: string) =>
  (one ?? '').trim().toLowerCase() === other.trim().toLowerCase()

/** Lower case, and each class in one form: "Class 7 · Sec B" → "class :7-b", "7b" and "7 b" → ":7-b", "LKG" → ":lkg-". */
export const searchable = (text: string) =>
  singleSpaced(text)
    .toLowerCase()
    .replace(/\s?[-–·]\s?(?:sec(?:tion)? )?/g, '-')
    .replace(/(?<=\d) sec(?:tion)?(?: |$)|(?:^| )sec(?:tion)? (?=[a-z]\b)/g, '-')
    .replace(/\b(class|grade|std|standard)[ -](\d{1,2})(?!\d)(?:-| (?=[a-z]\b))?/g, '$1 :$2-')
    .replace(/(^| )(\d{1,2})(?:-(?=[a-z])| ?(?=[a-z]\b))/g, '$1:$2-')
    .replace(/(^| )(nursery|lkg|ukg)\b(?:-| (?=[a-z]\b))?/g, '$1:$2-')

/** The words of which each must occur, in whatever order. A class is one word, however it was typed. */
export const soughtWords = (typed: string) =>
  searchable(typed)
    .replace(/\b(class|grade|std|standard) (?=:)/g, '')
    .split(' ')
    .filter(Boolean)

/**
 * For a service that finds one piece of text and no class: the longest word typed, or the whole number. What it answers
 * still has to pass `searchFor`.
 */
export function requestedWord(typed = ''): string | undefined {
  if (isPhoneLike(typed)) return singleSpaced(typed)
  const words = soughtWords(typed).filter((word) => !word.startsWith(':'))
  return words.toSorted((a, b) => b.length - a.length)[0]
}

/** "Rao 7-B" → "7" */
export const requestedClass = (typed = ''): string | undefined => /(?:^| ):(\w+)-/.exec(searchable(typed))?.[1]

/** `requestedWord` for people who have classes: in "5 rose" the word is a section, and no name. */
export const requestedName = (typed = '') => (requestedClass(typed) ? undefined : requestedWord(typed))

const isPhoneLike = (text: string) => /^[\d\s()+.-]*\d[\d\s()+.-]*$/.test(text)

/**
 * Finds what was typed in the texts of a record: `rows.filter(({ name, phone }) => isFound([name, phone]))`.
 * "rao anil" finds "Anil Rao", and "9000001234" finds "+91 90000 01234", both also the other way round. A class stands
 * whole in one text, as the screen writes it.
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

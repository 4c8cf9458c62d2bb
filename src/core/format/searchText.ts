import { lastTenDigits } from './phone.ts'

/** Pasted names bring line breaks and doubled blanks along. */
export const singleSpaced = (text: string) => text.trim().replace(/\s+/g, ' ')

const searchable = (text: string) => singleSpaced(text).toLowerCase()
const isPhoneLike = (text: string) => /^[\d\s()+.-]*\d[\d\s()+.-]*$/.test(text)

/**
 * Finds what was typed in the texts of a record: `rows.filter(({ name, phone }) => isFound([name, phone]))`.
 * "9000001234" finds "+91 90000 01234", and the other way round.
 */
export function searchFor(typed: string) {
  const sought = searchable(typed)
  const digits = isPhoneLike(sought) ? lastTenDigits(sought) : null
  const isIn = (text: string) =>
    searchable(text).includes(sought) || (digits !== null && isPhoneLike(text) && lastTenDigits(text).includes(digits))
  return (texts: readonly (string | null | undefined)[]) => sought === '' || texts.some((text) => text && isIn(text))
}

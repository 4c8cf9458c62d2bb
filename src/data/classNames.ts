import { inNumericOrder } from '../core/format/inNumericOrder.ts'

/**
 * Institutes type class and section names freely: "Class 10", "Grade 10-A", "std 5", "LKG", "Sec B". These rules give
 * the same class the same key, label, code and place everywhere.
 */

export const CLASS_PREFIX_PATTERN = /^(grade|class|std|standard|year)\s+/i

type MaybeText = string | null | undefined

/**
 * "nursery" and "NURSERY" → "Nursery"; abbreviations and Roman numbers stay in capitals: "LKG", "PP1", "VIII",
 * "BIPC · 1st Year".
 */
export function titleCaseWords(text: string): string {
  const titled = (word: string, index: number, words: string[]) => {
    const isDepartment = words[index + 1] === '·' && word === word.toUpperCase()
    if (isDepartment || /^([A-Z]{2,3}\d*|[IVX]+)$/.test(word)) return word
    return word.slice(0, 1).toUpperCase() + word.slice(1).toLowerCase()
  }
  return text.trim().split(/\s+/).map(titled).join(' ')
}

function withoutClassPrefix(name: MaybeText): string {
  let rest = (name ?? '').trim().replace(/[-_]+/g, ' ')
  // "Class Grade 7" occurs.
  for (let pass = 0; pass < 3; pass++) rest = rest.replace(CLASS_PREFIX_PATTERN, '').trim()
  return rest.replace(/\s+/g, ' ')
}

/** "Grade 10-A" → "10 a". Classes with the same key are the same class. */
export const normalizeClassKey = (name: MaybeText): string => withoutClassPrefix(name).toLowerCase()

/** "grade 10-a" → "Class 10A", "1st year" → "1st Year" */
export function classDisplayLabel(name: MaybeText): string {
  const text = withoutClassPrefix(name)
  const numbered = /^\d+\p{L}?$/u.exec(text.replace(/\s/g, ''))
  return numbered ? `Class ${numbered[0].toUpperCase()}` : titleCaseWords(text)
}

/** "Grade 10-A" → "CLASS-10A" */
export function classCodeFromName(name: string): string {
  const label = classDisplayLabel(name) || titleCaseWords(name)
  const code = label.replace(/[^a-z\d]+/gi, '-').replace(/^-|-$/g, '')
  return code.toUpperCase().slice(0, 50) || 'CLASS'
}

const ROMAN_NUMBERS = ['i', 'ii', 'iii', 'iv', 'v', 'vi', 'vii', 'viii', 'ix', 'x', 'xi', 'xii']

/** 10 for "Class 10-A", 9 for "IX"; null for "Nursery". */
export function classNumber(name: MaybeText): number | null {
  const [first = ''] = normalizeClassKey(name).split(' ')
  return Number.parseInt(first, 10) || ROMAN_NUMBERS.indexOf(first) + 1 || null
}

/** Numbered classes first, then the named ones, then those without a name. */
export function classSortKey(name: MaybeText): number {
  const key = normalizeClassKey(name)
  if (!key) return 9999
  const number = /^\d+/.exec(key)
  return number ? Number(number[0]) : 1000
}

/** After the numbered classes stand the named ones, then "—". */
const placeAmongClasses = (name: string) => classNumber(name) ?? (/\p{L}/u.test(name) ? 1000 : 9999)

/** Sorts names of classes, also with their section: "Class 9 · B", "Class 10 · A", "Nursery · A"; "VIII", "IX". */
export const inClassOrder = (one: string, other: string): number =>
  placeAmongClasses(one) - placeAmongClasses(other) || inNumericOrder(one, other)

export function compactSectionCode(text: string): string {
  return text.replace(/\s/g, '').toUpperCase()
}

/** "sec b" → "B", "10A" → "A". A section named by a word keeps it: "Rose" → "ROSE". */
export function normalizeSectionCode(section: string): string {
  const code = compactSectionCode(section.trim().replace(/^(section|sect|sec)[\s.:-]+(?=\S)/i, ''))
  const unprefixed = code.replace(/^(SECTION|SECT|SEC)/, '')
  if (/[A-Z]{3}/.test(unprefixed)) return code
  const letter = /[A-Z]\d*$/.exec(unprefixed)
  return letter ? letter[0] : unprefixed || code
}

/**
 * Sections with the same key are the same section. Only letters are compared loosely: "a", "Sec A" and "10-A" are one
 * section, while ROSE and BLUE stay two.
 */
export function sectionKey(name: MaybeText): string {
  const text = (name ?? '').trim().toUpperCase()
  const letter = /^(?:\d+[\s.:-]*|(?:SECTION|SECT|SEC)[\s.:-]+)?([A-Z]\d*)$/.exec(text)
  return letter?.[1] ?? text.replace(/[\s_-]+/g, ' ')
}

/** A to Z, then A1, A2 … B1, then everything else. */
export function sectionSortKey(section: string): number {
  const code = normalizeSectionCode(section)
  if (!code) return 999
  const [, letter, digits] = /^([A-Z])(\d*)$/.exec(code) ?? []
  if (!letter) return 500 + code.charCodeAt(0)
  const place = letter.charCodeAt(0) - 64
  return digits ? place * 100 + Number(digits) : place
}

interface NamedClass {
  name?: string | null
  code?: string | null
}

const classKeyOf = ({ name, code }: NamedClass) => normalizeClassKey(name) || normalizeClassKey(code)

export function classMatchesName(record: NamedClass, name: string, code?: string): boolean {
  const key = classKeyOf(record)
  return key !== '' && key === classKeyOf({ name, code })
}

/** Whether one of the rows, named like "Class 10 · A", stands for this class and section. */
export function classSectionExists(
  rows: (NamedClass & { section?: string | null })[],
  className: string,
  section: string,
): boolean {
  const classKey = normalizeClassKey(className)
  const sectionCode = compactSectionCode(section)
  if (!classKey || !sectionCode) return false
  return rows.some((row) => {
    const [, rowClass, rowSection] = /^(.*) · (?:sec )?(.*)$/i.exec(row.name ?? '') ?? [null, row.name]
    const codes = [row.section ?? row.code, rowSection].map((text) => compactSectionCode(text ?? ''))
    return classKeyOf({ name: rowClass, code: row.code }) === classKey && codes.includes(sectionCode)
  })
}

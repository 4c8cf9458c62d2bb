import { withoutSectionPrefix } from '../../core/format/classSectionLabel.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { singleSpaced } from '../../core/format/searchText.ts'

/**
 * Institutes type class and section names freely: "Class 10", "Grade 10-A", "std 5", "LKG", "Sec B". These rules give
 * the same class the same key, label, code and place everywhere.
 */

/** Some names have several prefixes: "Class Grade 7". */
const CLASS_PREFIXES = /^\s*((grade|class|std|standard|year)\s+){1,3}/i

type MaybeText = string | null | undefined

/**
 * The words that keep their capitals in a name all in capitals: up to three letters ("MPC", "LKG"), Roman numbers, and
 * degrees, which begin like no other word ("BCOM", "MTECH", "PGDCA").
 */
const ABBREVIATION = /^((?!PRE$)[A-Z]{2,3}\d*|([BDM][BCDMPST]|PG)[A-Z]+|BIPC|[IVX]+)$|\../

/** "nursery" and "NURSERY" → "Nursery". Keeps intended capitals: "LKG", "PP1", "VIII", "BiPC", "B.Com". */
function titleCaseWords(text: string): string {
  const isShouted = text === text.toUpperCase()
  const isAsMeant = (word: string) => (isShouted ? ABBREVIATION : /^\D.*\p{Lu}/u).test(word)
  const titled = (word: string) => word.slice(0, 1).toUpperCase() + word.slice(1).toLowerCase()
  return text
    .trim()
    .split(/\s+/)
    .map((word) => (isAsMeant(word) ? word : titled(word)))
    .join(' ')
}

/** "Grade 10" → "10", "Class Grade 7" → "7" */
export function stripClassLabelPrefix(label: MaybeText): string {
  return singleSpaced((label ?? '').replace(CLASS_PREFIXES, ''))
}

/** "Grade 10-A" → "10 A" */
const nameWithoutPrefix = (name: MaybeText) => stripClassLabelPrefix(name?.trim().replace(/[-_]+/g, ' '))

/** "Grade 10-A" → "10 a". Classes with the same key are the same class. */
export const normalizeClassKey = (name: MaybeText): string => nameWithoutPrefix(name).toLowerCase()

/** "grade 10-a" → "Class 10A", "1st year" → "1st Year" */
export function classDisplayLabel(name: MaybeText): string {
  const text = nameWithoutPrefix(name)
  const numbered = /^\d+\p{L}?$/u.exec(text.replace(/\s/g, ''))
  return numbered ? `Class ${numbered[0].toUpperCase()}` : titleCaseWords(text)
}

/** "Grade 10-A" → "CLASS-10A". Keeps the letters of all scripts, because classes with the same code are refused. */
export function classCodeFromName(name: string): string {
  const label = classDisplayLabel(name) || titleCaseWords(name)
  const code = label.replace(/[^\p{L}\p{M}\d]+/gu, '-').replace(/^-|-$/g, '')
  return code.toUpperCase().slice(0, 50) || 'CLASS'
}

/** Returns a sort key: numbered classes come first, then the named ones, then those without a name. */
export function classSortKey(name: MaybeText): number {
  const key = normalizeClassKey(name)
  if (!key) return 9999
  const number = /^\d+/.exec(key)
  return number ? Number(number[0]) : 1000
}

const ROMAN_NUMBERS = ['i', 'ii', 'iii', 'iv', 'v', 'vi', 'vii', 'viii', 'ix', 'x', 'xi', 'xii']
const YEARS_IN_WORDS = ['first', 'second', 'third', 'fourth', 'fifth']
const YEARS_IN_CODES = ['fy', 'sy', 'ty']

/** "2nd", "Second", "II", "IInd" and "SY" → 2, "10A" → 10 */
function numberIn(word: string): number | null {
  const digits = /^(\d{1,2})[a-z]*$/.exec(word)
  if (digits) return Number(digits[1])
  const roman = word.replace(/(?<=[ivx])(st|nd|rd|th)$/, '')
  const places = [ROMAN_NUMBERS.indexOf(roman), YEARS_IN_WORDS.indexOf(word), YEARS_IN_CODES.indexOf(word)]
  return Math.max(...places) + 1 || null
}

/** A number in the name of a class before Class 1 is not a year: "KG 2". */
const IS_BEFORE_CLASS_1 = /\b(nursery|[lu]?kg|kindergarten|pp|pre ?primary|play)\b/

/** Splits a class name into words. `yearAt` is the index of the word that holds the year, or -1 if none does. */
function readClassName(name: MaybeText) {
  const key = normalizeClassKey(name)
  const words = key
    .replace(/years?|yr/g, ' year ')
    .split(/[\s·]+/)
    .map((word) => word.replace(/[^\p{L}\d]/gu, ''))
    .filter(Boolean)
  const beforeYear = words.findIndex((word, index) => words[index + 1] === 'year' && numberIn(word))
  const isNamed = beforeYear === -1 && IS_BEFORE_CLASS_1.test(key)
  return { words, yearAt: beforeYear === -1 && !isNamed ? words.findIndex(numberIn) : beforeYear }
}

export interface ClassLevel {
  /** 12 for "Class 12" and "XII", 1 for "MPC · 1st Year" and "B.Com First Year", null for "Nursery". */
  year: number | null
  /** "mpc", "bcom", "science"; "" for "Class 12" and "1st Year". */
  stream: string
  /** Whether years are counted within a course, so that each stream starts with year 1. */
  isCourse: boolean
}

export function classLevel(name: MaybeText): ClassLevel {
  const { words, yearAt } = readClassName(name)
  const stream = words.filter((word, index) => index !== yearAt && word !== 'year').join('')
  return {
    year: numberIn(words[yearAt] ?? ''),
    // A single letter is a section: "Class 10 A".
    stream: stream.length > 1 ? stream : '',
    isCourse: words.includes('year'),
  }
}

/** "VIII" and "8th" → "8", "B.Com First Year" → "bcom 1 year", "10A" → "10a" */
export function countedName(name: string): string {
  const { words, yearAt } = readClassName(name)
  const isNumber = (word: string) => /^(\D.*|\d+(st|nd|rd|th))$/.test(word)
  return words.map((word, index) => (index === yearAt && isNumber(word) ? numberIn(word) : word)).join(' ')
}

/** Returns a sort key like that of `classSortKey`, but also reads Roman numbers: "IX" comes between 8 and 10. */
function rankOf(name: string): number {
  if (!/[\p{L}\d]/u.test(name)) return 9999
  const { words, yearAt } = readClassName(name)
  return (yearAt === 0 && numberIn(words[0]!)) || classSortKey(name)
}

/**
 * Compares two class names for sorting, with or without their sections. All pages use this order: "Class 9 · Sec B",
 * "Class 10 · Sec A", "MPC 1st Year", "MPC 2nd Year", "Nursery", "—".
 */
export function inClassOrder(one: string, other: string): number {
  if (one === other) return 0
  return (
    rankOf(one) - rankOf(other) || inNumericOrder(countedName(one), countedName(other)) || inNumericOrder(one, other)
  )
}

export function compactSectionCode(text: string): string {
  return text.replace(/\s/g, '').toUpperCase()
}

/** "sec b" → "B", "10A" → "A". A section named by a word keeps it: "Rose" → "ROSE". */
export function normalizeSectionCode(section: string): string {
  const code = compactSectionCode(withoutSectionPrefix(section.trim()))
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

/**
 * Returns a sort key: A to Z come first, then A1, A2 … B1. Named sections, such as "ROSE", come after E9 and before F1.
 */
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

/** Whether the rows already contain this class and section. Rows are named like "Class 10 · Sec A". */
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

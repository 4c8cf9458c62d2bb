import type { DateKey } from '../../core/format/dates.ts'

/** A filled row of a spreadsheet. */
export interface SheetRow {
  /** The row's number in the spreadsheet, which counts blank rows too. */
  number: number
  cells: SheetCell[]
}

/** The text of a cell, or a value that may differ from what the user typed. */
export type SheetCell = string | ConvertedCell

/** A cell whose text the spreadsheet has replaced with a date or an inexact number. */
export interface ConvertedCell {
  /** The text that the cell shows. */
  shown: string
  /** Missing for numbers, and for dates of which the cell shows only a part, such as "Jun-14". */
  day?: DateKey
}

export const shownText = (cell: SheetCell = '') => (typeof cell === 'string' ? cell : cell.shown)

export const isFilled = (cell?: SheetCell) => shownText(cell).trim() !== ''

/**
 * Removes the two marks that make a spreadsheet keep digits as text: '0054 and ="0012". Quotation marks, as in 'Shanti',
 * Lake Road, stay.
 */
export const withoutTextMark = (cell: SheetCell): SheetCell =>
  typeof cell === 'string'
    ? cell
        .trim()
        .replace(/^="([^"]*)"$/, '$1')
        .replace(/^'(?!.*'(?!\p{L}))/u, '')
    : cell

const FAILED_FORMULA = /^(#(N\/A|[A-Z\d/]+[!?]|#+)|Err:\d+)$/
/** Question marks in place of letters, or letters and apostrophes read in the encoding of Western Europe. */
const LOST_LETTERS = /\?{2}|^\?$|\p{L}\?\p{L}|\uFFFD|à[¤-·]|â€|Ã[\u0080-¿]/u
/** "2.02E+11" for a long number, "Dec-23" for 12/2023 and "12-Apr" for 12/4, as they stand in CSV files. */
const REPLACED_TEXT =
  /^(-?\d(\.\d+)?[Ee]\+\d+|(\d\d?-)?(Jan|Feb|Mar|Apr|May|Jun|Jul|Aug|Sep|Oct|Nov|Dec)(-\d\d)?(?<=-.*))$/

/** Why the cell does not hold what the user typed, or null. A password may look like lost letters: "Why?not12". */
export function cellRefusal(cell: SheetCell, { isDate = false, isPassword = false }): string | null {
  const text = shownText(cell).trim()
  if (!isPassword && FAILED_FORMULA.test(text)) return `is a failed formula: "${text}". Type the value itself.`
  if (text.startsWith('=')) {
    return `is a formula without a result: "${text}". Save the file in your spreadsheet program, or type the value itself.`
  }
  if (!isPassword && LOST_LETTERS.test(text)) {
    return `has lost its letters: "${text}". Save the original list as an Excel workbook (.xlsx) or as "CSV UTF-8", then choose it again.`
  }
  if (isDate || (typeof cell === 'string' && !REPLACED_TEXT.test(text))) return null
  return `was changed by the spreadsheet to "${text}". Format the column as text, then type it again.`
}

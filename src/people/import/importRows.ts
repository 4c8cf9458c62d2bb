import { toUtcDateKey } from '../../core/format/dates.ts'
import { phoneNumberIn } from '../../core/format/phone.ts'
import { singleSpaced } from '../../core/format/searchText.ts'
import { dateOrder, importedDay } from './importDates.ts'
import { isFilled, type SheetCell, type SheetRow, shownText } from './sheetCells.ts'

export interface NumberedRow {
  /** The row's number in the spreadsheet. */
  rowNumber: number
}

export interface ImportReadResult<Row> {
  /** All rows of the sheet, including those with errors. */
  rows: Row[]
  errors: string[]
  /** What the user should check before the import. It may be right. */
  notes: string[]
}

interface ImportSheet<Row extends NumberedRow> {
  /** The column header of each field, in the order of the template. */
  headers: Record<Exclude<keyof Row & string, 'rowNumber'>, string>
  required: readonly string[]
  /** The headers of the columns with dates. */
  dates: readonly string[]
  /** Normalizes a row before it is validated. */
  settle?: (row: Row) => Row
  /** Returns the errors of a row. */
  validate: (row: Row, rowNumber: number) => string[]
}

/** "Roll No." → "roll_no" */
const headerOf = (cell: SheetCell) =>
  shownText(cell)
    .toLowerCase()
    .replace(/[^a-z\d]+/g, '_')
    .replace(/^_|_$/g, '')

/**
 * Reads a sheet whose first row names the columns, apart from a title above it. The order of the columns is free, and
 * unknown columns don't matter.
 */
export function readImportRows<Row extends NumberedRow>(
  sheet: readonly SheetRow[],
  { headers, required, dates, settle = (row) => row, validate }: ImportSheet<Row>,
): ImportReadResult<Row> {
  const filledRows = sheet.filter(({ cells }) => cells.some(isFilled))
  // A title, such as the name of the school, has fewer cells than there are required columns.
  const headerAt = filledRows.findIndex(({ cells }) => cells.filter(isFilled).length >= required.length)
  const [headerRow, ...dataRows] = filledRows.slice(Math.max(headerAt, 0))
  if (!headerRow) return { rows: [], errors: ['The spreadsheet is empty.'], notes: [] }

  const found = headerRow.cells.map(headerOf)
  const missing = required.filter((header) => !found.includes(header))
  if (missing.length > 0) return { rows: [], errors: [`Missing required columns: ${missing.join(', ')}.`], notes: [] }

  const columns = Object.entries<string>(headers).map(([field, header]) => {
    const at = found.indexOf(header)
    const order = dates.includes(header)
      ? dateOrder(
          header,
          dataRows.map(({ number, cells }) => ({ rowNumber: number, cell: cells[at] ?? '' })),
        )
      : null
    return { field, header, at, order }
  })
  const errors = columns.flatMap(({ order }) => order?.error ?? [])
  const rows = dataRows.map(({ number, cells }) => {
    const fields = columns.map(({ field, at, order }) => [field, textOf(cells[at] ?? '', order)])
    const row = settle({ ...Object.fromEntries(fields), rowNumber: number } as Row)
    const unreadable = columns.flatMap(({ header, at, order }) => {
      const refusal = cellRefusal(cells[at] ?? '', order !== null)
      return refusal ? [{ start: `Row ${number}: ${header}`, refusal }] : []
    })
    errors.push(
      ...unreadable.map(({ start, refusal }) => `${start} ${refusal}`),
      // One error per cell is enough.
      ...validate(row, number).filter((error) => !unreadable.some(({ start }) => error.startsWith(start))),
    )
    return row
  })
  return { rows, errors, notes: columns.flatMap(({ order }) => order?.note ?? []) }
}

function textOf(cell: SheetCell, order: { isMonthFirst: boolean } | null): string {
  // Joins names and addresses that contain line breaks into one line.
  const text = singleSpaced(shownText(cell))
  // CSV files contain numbers as the spreadsheet showed them: "912.00".
  if (!order) return /^\d[\d,]*\.0+$/.test(text) ? text.replace(/,|\..*/g, '') : text
  return (typeof cell === 'string' ? importedDay(text, order.isMonthFirst) : cell.day) ?? text
}

const FAILED_FORMULA = /^(#(N\/A|[A-Z\d/]+[!?]|#+)|Err:\d+)$/
/** Question marks in place of letters, or letters and apostrophes read in the encoding of Western Europe. */
const LOST_LETTERS = /\?{2}|^\?$|\p{L}\?\p{L}|\uFFFD|à[¤-·]|â€|Ã[\u0080-¿]/u
/** "2.02E+11" for a long number, "Dec-23" for 12/2023 and "12-Apr" for 12/4, as they stand in CSV files. */
const REPLACED_TEXT =
  /^(-?\d(\.\d+)?[Ee]\+\d+|(\d\d?-)?(Jan|Feb|Mar|Apr|May|Jun|Jul|Aug|Sep|Oct|Nov|Dec)(-\d\d)?(?<=-.*))$/

/** Why the cell does not hold what the user typed, or null. */
function cellRefusal(cell: SheetCell, isDate: boolean): string | null {
  const text = shownText(cell).trim()
  if (FAILED_FORMULA.test(text)) return `is a failed formula: "${text}". Type the value itself.`
  if (LOST_LETTERS.test(text)) {
    return `has lost its letters: "${text}". Save the original list as an Excel workbook (.xlsx) or as "CSV UTF-8", then choose it again.`
  }
  if (isDate || (typeof cell === 'string' && !REPLACED_TEXT.test(text))) return null
  return `was changed by the spreadsheet to "${text}". Format the column as text, then type it again.`
}

/** What offices enter when they do not know a number. */
const DUMMY_PHONE = /^(\d)\1{9}$|^1234567890$/

/** Why the text is not one phone number, or "". */
export function phoneRefusal(header: string, text: string): string {
  const phone = phoneNumberIn(text)
  if (phone && DUMMY_PHONE.test(phone)) return `${header} is not a real number: "${text}".`
  return phone ? '' : `${header} must contain exactly 10 digits${text && `, not "${text}"`}.`
}

/** Why the text is not a valid birth date, or "". */
export function birthDateRefusal(text: string): string {
  const day = importedDay(text)
  if (!text.trim() || (day && day <= toUtcDateKey())) return ''
  return day
    ? `date_of_birth is in the future: "${text}".`
    : `date_of_birth must be a real date (prefer YYYY-MM-DD), not "${text}".`
}

/** Joins the distinct words: "Female, Male or Other". */
export function listed(words: readonly string[]): string {
  const distinct = [...new Set(words)]
  return [distinct.slice(0, -1).join(', '), distinct.at(-1)].filter(Boolean).join(' or ')
}

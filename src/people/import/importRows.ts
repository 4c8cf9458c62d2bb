import { withUsualDigits } from '../../core/format/digits.ts'
import { singleSpaced } from '../../core/format/searchText.ts'
import { dateOrder, importedDay } from './importDates.ts'
import { cellRefusal, isFilled, type SheetCell, type SheetRow, shownText, withoutTextMark } from './sheetCells.ts'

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
  /** The header of the column with passwords. */
  password?: string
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

/** What offices enter when there is no value: "NA", "N/A", "-nil-", "Not yet allotted", "Applied for", "-". */
const NO_VALUE = /^\p{P}*(n[./ ]*a|nill?|null|none|pending|applied( for)?|not( yet)? \p{L}+( yet)?)?\p{P}*$/iu

export const meansNoValue = (text: string) => NO_VALUE.test(text.trim())

const MAX_ROWS_ABOVE_HEADINGS = 20

/** The row with the most required columns, because a title or the groups of the columns may stand above the headings. */
function findHeadings(rows: readonly SheetRow[], required: readonly string[]): number {
  const counts = rows.slice(0, MAX_ROWS_ABOVE_HEADINGS).map(({ cells }) => {
    const headers = cells.map(headerOf)
    return required.filter((header) => headers.includes(header)).length
  })
  return counts.indexOf(Math.max(...counts))
}

/** Reads a sheet in which one row names the columns. Their order is free. */
export function readImportRows<Row extends NumberedRow>(
  sheet: readonly SheetRow[],
  { headers, required, dates, password, settle = (row) => row, validate }: ImportSheet<Row>,
): ImportReadResult<Row> {
  const filledRows = sheet
    .map(({ number, cells }) => ({ number, typed: cells, cells: cells.map(withoutTextMark) }))
    .filter(({ cells }) => cells.some(isFilled))
  const [headings, ...dataRows] = filledRows.slice(findHeadings(filledRows, required))
  if (!headings) return { rows: [], errors: ['The spreadsheet is empty.'], notes: [] }

  const found = headings.cells.map(headerOf)
  const missing = required.filter((header) => !found.includes(header))
  if (missing.length > 0) return { rows: [], errors: [`Missing required columns: ${missing.join(', ')}.`], notes: [] }

  const columns = Object.entries<string>(headers).map(([field, header]) => {
    const at = found.indexOf(header)
    const column = dataRows.map(({ number, cells }) => ({ rowNumber: number, cell: cells[at] ?? '' }))
    return { field, header, at, order: dates.includes(header) ? dateOrder(header, column) : null }
  })
  const errors = columns.flatMap(({ order }) => order?.error ?? [])
  const rows = dataRows.map(({ number, typed, cells }) => {
    const fields = columns.map(({ field, header, at, order }) => {
      // Cleaned like a name, a password would no longer open the account.
      if (header === password) return [field, shownText(typed[at]).trim()]
      const text = textOf(cells[at] ?? '', order)
      // Required columns keep such words, because "Nil" is a name too, and "-" the surname of people without one.
      return [field, required.includes(header) || !meansNoValue(text) ? text : '']
    })
    const row = settle({ ...Object.fromEntries(fields), rowNumber: number } as Row)
    const unreadable = columns.flatMap(({ header, at, order }) => {
      const isPassword = header === password
      const refusal = cellRefusal((isPassword ? typed : cells)[at] ?? '', { isDate: order !== null, isPassword })
      return refusal ? [{ start: `Row ${number}: ${header}`, refusal }] : []
    })
    errors.push(
      ...unreadable.map(({ start, refusal }) => `${start} ${refusal}`),
      // One error per cell is enough.
      ...validate(row, number).filter((error) => !unreadable.some(({ start }) => error.startsWith(start))),
    )
    return row
  })
  const isLeftOut = (heading: SheetCell, at: number) =>
    isFilled(heading) &&
    !columns.some((column) => column.at === at) &&
    dataRows.some(({ cells }) => isFilled(cells[at]))
  const notes = [leftOutNote(headings.cells.filter(isLeftOut)), ...columns.map(({ order }) => order?.note ?? '')]
  return { rows, errors, notes: notes.filter(Boolean) }
}

/** Tells the user about columns such as "DOB", which may be meant for one of the template. */
function leftOutNote(headings: readonly SheetCell[]): string {
  const names = headings.map((heading) => `"${singleSpaced(shownText(heading))}"`).join(', ')
  return names && `These columns are left out, because the template does not have them: ${names}.`
}

function textOf(cell: SheetCell, order: { isMonthFirst: boolean } | null): string {
  // Joins names and addresses that contain line breaks into one line.
  const shown = singleSpaced(shownText(cell))
  // A number, a date or a phone: names and addresses keep the digits of their script.
  const text = /\p{L}/u.test(shown) ? shown : withUsualDigits(shown)
  // CSV files contain numbers as the spreadsheet showed them: "912.00".
  if (!order) return /^\d[\d,]*\.0+$/.test(text) ? text.replace(/,|\..*/g, '') : text
  return (typeof cell === 'string' ? importedDay(text, order.isMonthFirst) : cell.day) ?? text
}

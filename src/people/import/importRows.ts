import { parseDateToIso, toUtcDateKey } from '../../core/format/dates.ts'
import { singleSpaced } from '../../core/format/searchText.ts'

export interface ImportReadResult<Row> {
  /** All rows of the sheet, including those with errors. */
  rows: Row[]
  errors: string[]
}

interface ImportSheet<Row> {
  /** The column header of each field, in the order of the template. */
  headers: Record<keyof Row & string, string>
  required: readonly string[]
  /** Normalizes a row before it is validated. */
  settle?: (row: Row) => Row
  /** Returns the errors of a row. `rowNumber` counts the header as row 1. */
  validate: (row: Row, rowNumber: number) => string[]
}

/** Reads a sheet whose first filled row names the columns. Their order is free, and unknown columns don't matter. */
export function readImportRows<Row extends object>(
  cells: readonly string[][],
  { headers, required, settle = (row) => row, validate }: ImportSheet<Row>,
): ImportReadResult<Row> {
  const [headerRow, ...dataRows] = cells.filter((row) => row.some((cell) => cell.trim() !== ''))
  if (!headerRow) return { rows: [], errors: ['The spreadsheet is empty.'] }

  const found = headerRow.map((cell) => cell.trim().toLowerCase())
  const missing = required.filter((header) => !found.includes(header))
  if (missing.length > 0) return { rows: [], errors: [`Missing required columns: ${missing.join(', ')}.`] }

  const columns = Object.entries<string>(headers).map(([field, header]) => [field, found.indexOf(header)] as const)
  // Joins names and addresses that contain line breaks into one line.
  const rows = dataRows.map((row) =>
    settle(Object.fromEntries(columns.map(([field, column]) => [field, singleSpaced(row[column] ?? '')])) as Row),
  )
  return { rows, errors: rows.flatMap((row, index) => validate(row, index + 2)) }
}

/** Why the text is not a valid birth date, or "". */
export function birthDateRefusal(text: string): string {
  const day = parseDateToIso(text)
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

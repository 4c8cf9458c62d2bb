export type CsvCell = string | number | null | undefined

/** Whether a spreadsheet would run the text as a formula. Plain numbers and "+91 90000 01234" are safe. */
const isFormula = (text: string) => /^[=+\-@\t\r]/.test(text) && !/^[+-][\d .,()]+$/.test(text)

function cellText(cell: CsvCell): string {
  const text = String(cell ?? '')
  const safe = isFormula(text) ? `'${text}` : text
  return /[",\r\n]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe
}

/**
 * Returns the rows as CSV text. All exports must use this function: cells may contain text from strangers, and a
 * spreadsheet must not run such text as a formula.
 */
export const csvText = (rows: readonly (readonly CsvCell[])[]): string =>
  rows.map((row) => `${row.map(cellText).join(',')}\n`).join('')

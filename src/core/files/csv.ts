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

/** Starts every CSV file. Without it, spreadsheet programs show names in Indian scripts as Western gibberish. */
export const CSV_MARK = '\uFEFF'

/** Adds the mark to a CSV file that the service has written without one. Other files stay as they are. */
export async function withCsvMark(file: Blob): Promise<Blob> {
  if (!file.type.startsWith('text/csv')) return file
  // Not `text()`, which drops the mark.
  const start = new Uint8Array(await file.slice(0, 3).arrayBuffer())
  const isMarked = String(start) === String(new TextEncoder().encode(CSV_MARK))
  return isMarked ? file : new Blob([CSV_MARK, file], { type: file.type })
}

export type Cell = string | number | null | undefined

/**
 * Converts a value to the text of a CSV cell. An apostrophe stops spreadsheets from running text that looks like a
 * formula.
 */
function cellText(value: Cell): string {
  if (typeof value === 'number') return String(value)
  const text = /^[=+\-@]/.test(value ?? '') ? `'${value}` : (value ?? '')
  return /[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text
}

export const writeCsv = (rows: Cell[][]): string => rows.map((row) => `${row.map(cellText).join()}\r\n`).join('')

export type CsvCell = string | number | null | undefined

/** Text that a spreadsheet would run as a formula. Plain numbers and "+91 90000 01234" are safe. */
const isFormula = (text: string) => /^[=+\-@\t\r]/.test(text) && !/^[+-][\d .,()]+$/.test(text)

function cellText(cell: CsvCell): string {
  const text = String(cell ?? '')
  const safe = isFormula(text) ? `'${text}` : text
  return /[",\r\n]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe
}

/** All exports must use this: texts may come from strangers, and a spreadsheet must not run them. */
export const csvText = (rows: readonly (readonly CsvCell[])[]): string =>
  rows.map((row) => `${row.map(cellText).join(',')}\n`).join('')

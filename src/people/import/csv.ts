import type { SheetRow } from './sheetCells.ts'

/** Spreadsheets separate cells by semicolons where the comma is the decimal point, and by tabs in "Unicode text". */
const SEPARATORS = [',', ';', '\t']

/**
 * A cell with the separator or line end after it. Quoted cells may contain separators and line breaks, and a quote
 * inside them is doubled. An unclosed quote is an ordinary character; otherwise the rest of the file would end up in its
 * cell.
 */
const cellPattern = (separator: string) =>
  new RegExp(`(?: *"([^"]*(?:""[^"]*)*)" *|([^${separator}\\r\\n]*))(${separator}|\\r?\\n|\\r|$)`, 'g')

/** The line of the headings. A title may stand above it, and addresses below it may contain other separators. */
const HEADINGS = /^.*(first|display)[ _-]?name.*$/im

/** The separator that is most frequent in the headings, or else in the first line. */
function separatorOf(text: string): string {
  const [headings = ''] = HEADINGS.exec(text) ?? text.trimStart().split(/[\r\n]/, 1)
  const count = (separator: string) => headings.split(separator).length
  return SEPARATORS.toSorted((a, b) => count(b) - count(a))[0]!
}

/** The filled rows of a CSV file. */
export function csvRows(text: string): SheetRow[] {
  const separator = separatorOf(text)
  const rows: string[][] = [[]]
  for (const [, quoted, bare = '', end] of text.matchAll(cellPattern(separator))) {
    rows.at(-1)!.push((quoted?.replaceAll('""', '"') ?? bare).trim())
    if (end !== separator) rows.push([])
  }
  return rows.map((cells, index) => ({ number: index + 1, cells })).filter(({ cells }) => cells.some(Boolean))
}

import type { SheetRow } from './sheetCells.ts'

/**
 * A cell with the comma or line end after it. Quoted cells may contain commas and line breaks, and a quote inside them
 * is doubled. An unclosed quote is an ordinary character; otherwise the rest of the file would end up in its cell.
 */
const CELL = /(?:[ \t]*"([^"]*(?:""[^"]*)*)"[ \t]*|([^,\r\n]*))(,|\r?\n|\r|$)/g

/** The filled rows of a CSV file. */
export function csvRows(text: string): SheetRow[] {
  const rows: string[][] = [[]]
  for (const [, quoted, bare = '', end] of text.matchAll(CELL)) {
    rows.at(-1)!.push((quoted?.replaceAll('""', '"') ?? bare).trim())
    if (end !== ',') rows.push([])
  }
  return rows.map((cells, index) => ({ number: index + 1, cells })).filter(({ cells }) => cells.some(Boolean))
}

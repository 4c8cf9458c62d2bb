/**
 * A cell with the comma or line end after it. Quoted cells may contain commas and line breaks, and a quote inside them
 * is doubled. An unclosed quote is an ordinary character; otherwise the rest of the file would end up in its cell.
 */
const CELL = /(?:[ \t]*"([^"]*(?:""[^"]*)*)"[ \t]*|([^,\r\n]*))(,|\r?\n|\r|$)/g

/** The cells of each line. */
export function csvRows(text: string): string[][] {
  const rows: string[][] = [[]]
  for (const [, quoted, bare = '', end] of text.matchAll(CELL)) {
    rows.at(-1)!.push((quoted?.replaceAll('""', '"') ?? bare).trim())
    if (end !== ',') rows.push([])
  }
  return rows.filter((row) => row.some(Boolean))
}

/**
 * A cell with the comma or line end behind it. Quotes hold commas and line breaks together, and a quote inside them is
 * written twice. One that is never closed counts as a letter, else the rest of the file would vanish in its cell.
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

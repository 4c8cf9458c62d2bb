/** The cells of one line. Quotes hold a comma together; a quote inside them is written twice. */
export function splitCsvLine(line: string): string[] {
  const cells = ['']
  let isQuoted = false
  for (let at = 0; at < line.length; at++) {
    const char = line[at]!
    if (char === '"' && isQuoted && line[at + 1] === '"') {
      cells[cells.length - 1] += char
      at++
    } else if (char === '"') isQuoted = !isQuoted
    else if (char === ',' && !isQuoted) cells.push('')
    else cells[cells.length - 1] += char
  }
  return cells.map((cell) => cell.trim())
}

/** Lines are cut first, so no cell spans two. */
export function csvLines(text: string): string[] {
  return text.split(/\r?\n/).filter((line) => line.trim() !== '')
}

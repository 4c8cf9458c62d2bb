const LINE = 28

/** Escapes text for the PDF. The built-in font has only Latin-1 characters, so others become "?". */
const literal = (text: string) =>
  text.replaceAll('—', '-').replace(/[\\()]|[^ -~]/gu, (letter) => {
    const code = letter.codePointAt(0)!
    if (/[\\()]/.test(letter)) return `\\${letter}`
    return code >= 0xa0 && code <= 0xff ? `\\${code.toString(8)}` : '?'
  })

/** One A4 page with a heading and lines of text, as a whole PDF file. */
export function drawPdf(heading: string, lines: string[]): string {
  const text = lines.map((line) => `0 -${LINE} Td (${literal(line)}) Tj`).join('\n')
  const page = `BT /F1 22 Tf 72 740 Td (${literal(heading)}) Tj /F1 12 Tf 0 -${LINE} Td\n${text}\nET`
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F1 4 0 R >> >> /Contents 5 0 R >>',
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    `<< /Length ${page.length} >>\nstream\n${page}\nendstream`,
  ]
  let file = '%PDF-1.4\n'
  const places = objects.map((object, index) => {
    const place = file.length
    file += `${index + 1} 0 obj\n${object}\nendobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const count = objects.length + 1
  const table = `xref\n0 ${count}\n0000000000 65535 f \n${places.join('')}`
  return `${file}${table}trailer\n<< /Size ${count} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`
}

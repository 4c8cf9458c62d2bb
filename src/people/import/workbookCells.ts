import { type CellObject, read, SSF } from '@e965/xlsx'
import { unzipSync } from 'fflate'

/** A file that unpacks to more than this is no list of people, but probably a zip bomb. */
const MAX_UNPACKED_BYTES = 100 * 1024 * 1024
const MAX_COLUMNS = 100

const formats = SSF as {
  is_date: (format: string) => boolean
  format: (format: string, serial: number, options: { date1904: boolean }) => string
}

export interface WorkbookRequest {
  bytes: Uint8Array
  /** The name of the sheet to read, in lower case. If no sheet has this name, the first one is read. */
  sheetName: string
  maxRows: number
}

/** The texts of the sheet's filled rows. Null when the workbook has no sheet. */
export function readWorkbookCells({ bytes, sheetName, maxRows }: WorkbookRequest): string[][] | null {
  checkKind(bytes)
  const book = read(bytes, { type: 'array', dense: true, cellNF: true, cellHTML: false, cellFormula: false })
  const name = book.SheetNames.find((known) => known.trim().toLowerCase() === sheetName) ?? book.SheetNames[0]
  const sheet = name === undefined ? undefined : book.Sheets[name]
  if (!sheet) return null
  const startsIn1904 = book.Workbook?.WBProps?.date1904 === true
  const rows: string[][] = []
  for (const row of (sheet['!data'] ?? []) as (CellObject[] | undefined)[]) {
    const texts = Array.from(row?.slice(0, MAX_COLUMNS) ?? [], (cell) => textOf(cell, startsIn1904))
    if (texts.some((text) => text.trim() !== '')) rows.push(texts)
    if (rows.length === maxRows) break
  }
  return rows
}

/** Refuses files that are not workbooks: the reader would parse any bytes as some kind of table. */
function checkKind(bytes: Uint8Array) {
  const startsWith = (...start: number[]) => start.every((byte, at) => bytes[at] === byte)
  if (startsWith(0xd0, 0xcf, 0x11, 0xe0)) return
  if (!startsWith(0x50, 0x4b)) throw new Error('The file is not a workbook')
  let unpackedBytes = 0
  unzipSync(bytes, {
    filter: ({ originalSize }) => {
      unpackedBytes += originalSize
      return false
    },
  })
  if (unpackedBytes > MAX_UNPACKED_BYTES) throw new Error('The workbook is too large when unpacked')
}

/** The text that the cell shows, except that dates become "YYYY-MM-DD" and whole numbers are written in full. */
function textOf(cell: CellObject | undefined, startsIn1904: boolean): string {
  if (!cell) return ''
  const shown = cell.w ?? String(cell.v ?? '')
  if (cell.t !== 'n' || typeof cell.v !== 'number') return shown
  if (cell.v >= 1 && formats.is_date(String(cell.z ?? ''))) {
    return formats.format('yyyy-mm-dd', Math.floor(cell.v), { date1904: startsIn1904 })
  }
  return Number.isInteger(cell.v) && /E[+-]/.test(shown) ? String(cell.v) : shown
}

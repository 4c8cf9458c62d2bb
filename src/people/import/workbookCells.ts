import { type CellObject, type Range, read, SSF } from '@e965/xlsx'
import { unzipSync } from 'fflate'
import { isFilled, type SheetCell, type SheetRow } from './sheetCells.ts'

/** A file that unpacks to more than this is no list of people, but probably a zip bomb. */
const MAX_UNPACKED_BYTES = 100 * 1024 * 1024
const MAX_COLUMNS = 100
/** The last day number that can be a date: 31 December 9999. */
const MAX_DAY = 2_958_465
/** Spreadsheets replace all further digits by zeros. */
const EXACT_DIGITS = 15

const formats = SSF as {
  is_date: (format: string) => boolean
  format: (format: string, serial: number, options: { date1904: boolean }) => string
}

type CellRows = (CellObject[] | undefined)[]

export interface WorkbookRequest {
  bytes: Uint8Array
  /** The name of the sheet to read, in lower case. If no visible sheet has this name, the first visible one is read. */
  sheetName: string
  maxRows: number
}

export interface ReadSheet {
  /** The filled rows of the sheet. */
  rows: SheetRow[]
  /** Why people may be missing in the rows, or too many, for the user to check. */
  notes: string[]
}

/** Null when the workbook has no sheet. */
export function readWorkbookCells({ bytes, sheetName, maxRows }: WorkbookRequest): ReadSheet | null {
  checkKind(bytes)
  const book = read(bytes, {
    type: 'array',
    dense: true,
    cellNF: true,
    cellHTML: false,
    // Old workbooks store the result of every formula, and the reader fails on some of their formulas.
    cellFormula: isZip(bytes),
    cellStyles: true,
  })
  const visible = book.SheetNames.filter((_, index) => !book.Workbook?.Sheets?.[index]?.Hidden)
  const named = visible.find((known) => known.trim().toLowerCase() === sheetName)
  const name = named ?? visible[0]
  const sheet = name === undefined ? undefined : book.Sheets[name]
  if (!sheet) return null
  const startsIn1904 = book.Workbook?.WBProps?.date1904 === true
  const rows: SheetRow[] = []
  const data = (sheet['!data'] ?? []) as CellRows
  fillMergedCells(data, sheet['!merges'])
  for (const [index, row] of data.entries()) {
    const cells = Array.from(row?.slice(0, MAX_COLUMNS) ?? [], (cell) => readCell(cell, startsIn1904))
    if (cells.some(isFilled)) rows.push({ number: index + 1, cells })
    if (rows.length === maxRows) break
  }
  const others = named ? [] : visible.slice(1).filter((other) => book.Sheets[other]?.['!data']?.length)
  const hiddenRow = rows.find(({ number }) => sheet['!rows']?.[number - 1]?.hidden)
  const notes = [
    others.length > 0 &&
      `Only the first sheet, "${name}", is imported, not ${others.map((other) => `"${other}"`).join(', ')}. To import all, copy their rows into one sheet.`,
    hiddenRow &&
      `Row ${hiddenRow.number} is hidden in the spreadsheet, perhaps by a filter. Hidden rows are imported too, unless you delete them.`,
  ]
  return { rows, notes: notes.filter((note) => typeof note === 'string') }
}

/** Repeats the value of cells merged downwards, such as the class of several students, in each row that has others. */
function fillMergedCells(data: CellRows, merges: Range[] = []) {
  for (const { s: start, e: end } of merges) {
    const merged = data[start.r]?.[start.c]
    for (const row of merged ? data.slice(start.r + 1, end.r + 1) : []) {
      if (row?.some((cell) => cell && isFilled(String(cell.v ?? '')))) row[start.c] = merged!
    }
  }
}

const startsWith = (bytes: Uint8Array, ...start: number[]) => start.every((byte, at) => bytes[at] === byte)
const isZip = (bytes: Uint8Array) => startsWith(bytes, 0x50, 0x4b)

/** Refuses files that are not workbooks: the reader would parse any bytes as some kind of table. */
function checkKind(bytes: Uint8Array) {
  if (startsWith(bytes, 0xd0, 0xcf, 0x11, 0xe0)) return
  if (!isZip(bytes)) throw new Error('The file is not a workbook')
  let unpackedBytes = 0
  unzipSync(bytes, {
    filter: ({ originalSize }) => {
      unpackedBytes += originalSize
      return false
    },
  })
  if (unpackedBytes > MAX_UNPACKED_BYTES) throw new Error('The workbook is too large when unpacked')
}

function readCell(cell: CellObject | undefined, startsIn1904: boolean): SheetCell {
  if (!cell) return ''
  // An empty cell with a formula: the program that wrote the file has not calculated it.
  if (cell.t === 'z') return cell.f ? `=${cell.f}` : ''
  const shown = cell.w ?? String(cell.v ?? '')
  if (cell.t !== 'n' || typeof cell.v !== 'number') return shown
  const format = String(cell.z ?? '')
  const isScientific = /E[+-]/i.test(format)
  if (cell.v >= 1 && cell.v <= MAX_DAY && !isScientific && formats.is_date(format)) {
    if (!showsWholeDate(format)) return { shown }
    return { shown, day: formats.format('yyyy-mm-dd', Math.floor(cell.v), { date1904: startsIn1904 }) }
  }
  return wholeNumber(cell.v, shown) ?? { shown }
}

/** Whether a date format has day, month and year, unlike "mmm-yy". Texts and languages in it don't count. */
function showsWholeDate(format: string): boolean {
  const parts = format.replace(/"[^"]*"|\\.|\[[^\]]*\]/g, '').toLowerCase()
  return ['d', 'm', 'y'].every((part) => parts.includes(part))
}

/** The digits of a whole number, however the cell is formatted. Null if the number may have lost some of them. */
function wholeNumber(value: number, shown: string): string | null {
  if (!Number.isInteger(value) || Math.abs(value) >= 10 ** EXACT_DIGITS) return null
  // Formats such as 0000 and "ADM-"0 are chosen because these characters belong to the number.
  const isExtended = /^0\d|\p{L}/u.test(shown) && !/\dE[+-]/.test(shown)
  return isExtended ? shown : String(value)
}

import type { DateKey } from '../../core/format/dates.ts'

/** A filled row of a spreadsheet. */
export interface SheetRow {
  /** The row's number in the spreadsheet, which counts blank rows too. */
  number: number
  cells: SheetCell[]
}

/** The text of a cell, or a value that may differ from what the user typed. */
export type SheetCell = string | ConvertedCell

/** A cell whose text the spreadsheet has replaced with a date or an inexact number. */
export interface ConvertedCell {
  /** The text that the cell shows. */
  shown: string
  /** Missing for numbers. */
  day?: DateKey
}

export const shownText = (cell: SheetCell = '') => (typeof cell === 'string' ? cell : cell.shown)

export const isFilled = (cell: SheetCell) => shownText(cell).trim() !== ''

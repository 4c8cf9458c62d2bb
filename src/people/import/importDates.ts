import { type DateKey, formatShortDate, parseDateToIso, toUtcDateKey } from '../../core/format/dates.ts'
import { type SheetCell, shownText } from './sheetCells.ts'

/** Nobody in a list is older. Decides the century of a year with two digits. */
const OLDEST_YEARS = 90

const SHORT_YEAR = /(?<=^\d{1,2}[-/. ]+(?:\d{1,2}|[a-z]{3,9})[-/., ]+)\d{2}$/i
/** "15-06-2014 00:00", from databases. */
const TIME_OF_DAY = / \d{1,2}:\d\d(:\d\d(\.\d+)?)?( ?[ap]m)?$/i
/** A year typed without its day into a column of dates: the spreadsheet turns "2014" into 6 July 1905. */
const TYPED_YEAR = /\b1905\b/
const TWO_NUMBERS = /^(?<first>\d{1,2})([-/.])(?<second>\d{1,2})(?=[-/.]\d)/

/** Parses a day on which somebody was born or hired, so "15/06/65" is in 1965. */
export function importedDay(text: string, isMonthFirst = false): DateKey | null {
  const day = text.trim().replace(TIME_OF_DAY, '')
  const written = isMonthFirst ? day.replace(TWO_NUMBERS, '$3$2$1') : day
  if (TYPED_YEAR.test(written)) return null
  // A day number with a time of day would be rounded up to the next day.
  if (/^\d+\.\d+$/.test(written)) return null
  if (!SHORT_YEAR.test(written)) return parseDateToIso(written)
  const later = parseDateToIso(written.replace(SHORT_YEAR, '20$&'))
  const today = toUtcDateKey()
  if (!later || later <= today) return later
  const earlier = parseDateToIso(written.replace(SHORT_YEAR, '19$&'))
  return earlier && Number(today.slice(0, 4)) - Number(earlier.slice(0, 4)) <= OLDEST_YEARS ? earlier : later
}

/** Which of the two numbers that a date begins with is the day. Null if the date begins otherwise. */
function orderOf(text: string): 'day first' | 'month first' | 'unclear' | null {
  const { first, second } = TWO_NUMBERS.exec(text.trim())?.groups ?? {}
  if (Number(first) === Number(second) || !first) return null
  if (Number(first) > 12) return 'day first'
  return Number(second) > 12 ? 'month first' : 'unclear'
}

interface DateCell {
  rowNumber: number
  cell: SheetCell
}

interface DateOrder {
  isMonthFirst: boolean
  error?: string
  /** Says how unclear dates are read. */
  note?: string
}

const ADVICE = 'Write all dates of the column like 2014-06-15.'

const findOrder = (cells: readonly DateCell[], order: ReturnType<typeof orderOf>) =>
  cells.find(({ cell }) => orderOf(shownText(cell)) === order)

const quote = ({ rowNumber, cell }: DateCell) => `"${shownText(cell)}" in row ${rowNumber}`

/** Finds out whether a column has day or month first, from the dates that can be read in one way only. */
export function dateOrder(header: string, column: readonly DateCell[]): DateOrder {
  const typed = column.filter(({ cell }) => typeof cell === 'string')
  const dayFirst = findOrder(typed, 'day first')
  const monthFirst = findOrder(typed, 'month first')
  if (dayFirst && monthFirst) {
    const error = `Row ${monthFirst.rowNumber}: ${header} "${shownText(monthFirst.cell)}" has the month first, but ${quote(dayFirst)} has the day first. ${ADVICE}`
    return { isMonthFirst: false, error }
  }
  const clear = dayFirst ?? monthFirst
  if (clear) return { isMonthFirst: clear === monthFirst, ...swappedDates(header, column, clear) }

  const unclear = findOrder(typed, 'unclear')
  const day = unclear && importedDay(shownText(unclear.cell))
  return {
    isMonthFirst: false,
    note: day ? `${header}: ${quote(unclear)} is read as ${formatShortDate(day)}.` : undefined,
  }
}

/** A CSV file shows the dates of the template like this. */
const ISO_DATE = /^\d{4}-\d\d-\d\d$/

/** The day that the spreadsheet has probably read itself, or null for other texts. */
function convertedDay({ cell }: DateCell): DateKey | null {
  if (typeof cell !== 'string') return cell.day ?? null
  return ISO_DATE.test(cell) ? importedDay(cell) : null
}

/**
 * A spreadsheet set to another country's dates keeps "15/06/2014" as text, but reads "05/06/2014" as 6 May. `unread` is
 * such a text.
 */
function swappedDates(
  header: string,
  column: readonly DateCell[],
  unread: DateCell,
): Pick<DateOrder, 'error' | 'note'> {
  const realDates = column.filter(({ cell }) => typeof cell !== 'string')
  const converted = (realDates.length > 0 ? realDates : column).flatMap((dateCell) => {
    const day = convertedDay(dateCell)
    return day ? [{ rowNumber: dateCell.rowNumber, day, month: day.slice(5, 7), dayOfMonth: day.slice(8) }] : []
  })
  const swapped = converted.find(({ month, dayOfMonth }) => dayOfMonth <= '12' && dayOfMonth !== month)
  if (!swapped) return {}
  const problem = `Row ${unread.rowNumber}: ${header} "${shownText(unread.cell)}" was not read as a date by the spreadsheet, which may have swapped day and month elsewhere. Check row ${swapped.rowNumber}: ${formatShortDate(swapped.day)}.`
  // Such a spreadsheet reads no date after the 12th. If there is one, the dates are probably right.
  const isProbablyRight = converted.some(({ dayOfMonth }) => dayOfMonth > '12')
  return isProbablyRight
    ? { note: problem }
    : { error: `${problem} Type all dates of the column again, not only the texts, like 2014-06-15.` }
}

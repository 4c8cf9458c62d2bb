import { formatShortDate } from '../core/format/dates.ts'
import type { ComplaintListItem } from '../data/complaints.ts'

const COLUMNS = ['id', 'title', 'from', 'role', 'destination', 'priority', 'status', 'time'] as const

/**
 * Puts an apostrophe before text that a spreadsheet would run as a formula, because these texts come from outside the
 * school.
 */
const defused = (text: string) => (/^[=+\-@\t\r]/.test(text) ? `'${text}` : text)
const quoted = (text: string) => `"${defused(text).replaceAll('"', '""')}"`

type LoggedComplaint = Pick<ComplaintListItem, Exclude<(typeof COLUMNS)[number], 'time'> | 'createdAt'>

/**
 * Returns the complaints as CSV, with dates, because "yesterday" is wrong once the file has been kept for a day. Quotes
 * every field, so that a comma in a text does not start a new column.
 */
export function privacyLog(complaints: readonly LoggedComplaint[]): string {
  const rows = complaints.map((complaint) => ({ ...complaint, time: formatShortDate(complaint.createdAt) }))
  return [COLUMNS.join(), ...rows.map((row) => COLUMNS.map((name) => quoted(row[name])).join())].join('\n')
}

import type { ComplaintListItem } from '../data/complaints.ts'

const COLUMNS = ['id', 'title', 'from', 'role', 'destination', 'priority', 'status', 'time'] as const

/**
 * Puts an apostrophe before text that a spreadsheet would run as a formula, because these texts come from outside the
 * school.
 */
const defused = (text: string) => (/^[=+\-@\t\r]/.test(text) ? `'${text}` : text)
const quoted = (text: string) => `"${defused(text).replaceAll('"', '""')}"`

/** Returns the complaints as CSV. Quotes every field, so that a comma in a text does not start a new column. */
export const privacyLog = (complaints: readonly Pick<ComplaintListItem, (typeof COLUMNS)[number]>[]) =>
  [COLUMNS.join(), ...complaints.map((complaint) => COLUMNS.map((name) => quoted(complaint[name])).join())].join('\n')

import type { ComplaintListItem } from '../../data/complaints.ts'

const COLUMNS = ['id', 'title', 'from', 'role', 'destination', 'priority', 'status', 'time'] as const

/** The texts come from outside the school, and a spreadsheet would run what looks like a formula. */
const defused = (text: string) => (/^[=+\-@\t\r]/.test(text) ? `'${text}` : text)
const quoted = (text: string) => `"${defused(text).replaceAll('"', '""')}"`

/** An auditor's record, not a table to work with: every field is quoted, so that none can be read as two. */
export const privacyLog = (complaints: readonly Pick<ComplaintListItem, (typeof COLUMNS)[number]>[]) =>
  [COLUMNS.join(), ...complaints.map((complaint) => COLUMNS.map((name) => quoted(complaint[name])).join())].join('\n')

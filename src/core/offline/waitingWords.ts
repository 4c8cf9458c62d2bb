import { toWire } from '../api/changes.ts'
import { isUuid } from '../api/ids.ts'
import { counted } from '../format/counted.ts'
import { shortMoment } from '../format/dateFormat.ts'
import { formatShortDate } from '../format/dates.ts'
import { formatNumber } from '../format/numbers.ts'
import { sentenceCase } from '../format/words.ts'
import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'
import { type Fields, isFields } from './waitingFields.ts'
import type { KnownNames } from './waitingNames.ts'

const LABELS: Record<string, string> = { roll_no: 'Roll number', threshold_pct: 'Threshold in %', config: 'Limits' }
/** Fields that only the service needs. They are not shown to the user. */
const TECHNICAL = [
  'id',
  'institute_id',
  'config_version_id',
  'slot_kind',
  'slot_code',
  'dedupe_key',
  'client_request_id',
  'previous',
]

/** "class_label" → "Class", "is_primary" → "Primary" */
const labelOf = (wireName: string) =>
  LABELS[wireName] ?? sentenceCase(wireName.replace(/^is_|_(id|label)s?$/g, '').replaceAll('_', ' '))

/** Undefined for values that mean nothing to users, such as an id without a known name. */
function valueText(name: string, value: unknown, names: KnownNames, empty?: string): string | undefined {
  if (typeof value === 'boolean') return value ? 'Yes' : 'No'
  if (name === 'day_of_week') return WEEKDAYS[Number(value) - 1]
  if (typeof value === 'number') return name.endsWith('amount') ? `₹${formatNumber(value)}` : String(value)
  if (Array.isArray(value)) {
    if (value.some(isFields)) return entriesText(value.filter(isFields), names, empty)
    return value.flatMap((part) => valueText(name, part, names) ?? []).join(', ') || undefined
  }
  if (isFields(value))
    return (
      factsOf(value, names)
        .map((fact) => fact.join(': '))
        .join(', ') || undefined
    )
  if (typeof value !== 'string') return undefined
  return isUuid(value) ? names.get(value) : wordsOf(value)
}

const WEEKDAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday']
const NAMED_ENTRIES = 5

/** Lists marks by person: "Aarav Sharma (Absent), Diya Rao (Late) and 12 more". */
function entriesText(all: readonly Fields[], names: KnownNames, empty?: string): string | undefined {
  const entries = all.flatMap(({ enrollment_id, teacher_id, ...rest }) => {
    const values = factsOf(rest, names).map(([, value]) => value)
    const text = values.join(', ') || empty
    // A new sheet may hold people without a value yet; leave them out.
    return text ? [{ person: names.get(enrollment_id ?? teacher_id), text }] : []
  })
  if (entries.length === 0) return undefined
  const named = entries.slice(0, NAMED_ENTRIES).flatMap(({ person, text }) => (person ? `${person} (${text})` : []))
  if (named.length === 0) return counted(entries.length, 'entry', 'entries')
  const others = entries.length - named.length
  return named.join(', ') + (others > 0 ? ` and ${others} more` : '')
}

function wordsOf(value: string): string {
  if (/^\d{4}-\d\d-\d\d$/.test(value)) return formatShortDate(value)
  if (/^\d{4}-\d\d-\d\dT[\d:.]+(Z|[+-][\d:]+)$/.test(value)) return shortMoment(value)
  // A code of the service, such as "prefer_not_to_say".
  return /^[a-z]+([_-][a-z]+)*$/.test(value) ? sentenceCase(value.replaceAll(/[_-]/g, ' ')) : value
}

const isEmpty = (value: unknown) => value === null || value === '' || (Array.isArray(value) && value.length === 0)

function factsOf(body: Fields, names: KnownNames, empty?: string) {
  return Object.entries(body).flatMap(([name, value]): [label: string, value: string][] => {
    if (TECHNICAL.includes(name)) return []
    const text = isEmpty(value) ? empty : valueText(name, value, names, empty)
    return text === undefined ? [] : [[labelOf(name), text]]
  })
}

/** The fields of an existing record, labelled like those of `changedFacts`. */
export const recordFacts = (record: Fields, names: KnownNames) => factsOf(toWire(record), names)

/** Label and text of each field that a write sets, in the user's words. */
export function changedFacts({ payload }: Pick<OfflineQueueItem, 'payload'>, names: KnownNames) {
  if (!isAdminApiPayload(payload) || !isFields(payload.body)) return []
  // In a new record, an empty field does not mean "removed".
  return factsOf(payload.body, names, payload.method === 'POST' ? undefined : 'removed')
}

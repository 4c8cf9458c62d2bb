import { isUuid } from '../api/ids.ts'
import { counted } from '../format/counted.ts'
import { shortMoment } from '../format/dateFormat.ts'
import { formatShortDate } from '../format/dates.ts'
import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'
import { type Fields, isFields } from './waitingFields.ts'
import type { KnownNames } from './waitingNames.ts'

const capitalised = (text: string) => text.slice(0, 1).toUpperCase() + text.slice(1)

/** "mark-entries" → "mark entry" */
const singular = (plural: string) =>
  plural
    .replaceAll('-', ' ')
    .replace(/ies$/, 'y')
    .replace(/(ss|x|ch|sh)es$/, '$1')
    .replace(/([^su])s$/, '$1')

/** What a write does to what, whoever is concerned: "New fee payment", "Delete student", "Teacher: reset credentials". */
export function deedOf({ payload, module }: Pick<OfflineQueueItem, 'payload' | 'module'>): string {
  if (!isAdminApiPayload(payload)) return module
  const pieces = payload.path.replace(/\?.*/, '').split('/').slice(3)
  const isId: (piece: string) => boolean = isUuid
  const firstId = pieces.findIndex(isId)
  const places = firstId < 0 ? pieces : pieces.slice(0, firstId)
  const part = firstId < 0 ? undefined : pieces.slice(firstId).findLast((piece) => !isId(piece))
  const thing = places.map(singular).join(' ')
  if (payload.method === 'DELETE') return `Delete ${part ? singular(part) : thing}`
  if (part) return `${capitalised(thing)}: ${part.replaceAll('-', ' ')}`
  const isNew = payload.method === 'POST' && pieces.at(-1)?.endsWith('s')
  return isNew ? `New ${thing}` : capitalised(thing)
}

const LABELS: Record<string, string> = { roll_no: 'Roll number' }

/** "class_label" → "Class", "is_primary" → "Primary" */
const labelOf = (wireName: string) =>
  LABELS[wireName] ?? capitalised(wireName.replace(/^is_|_(id|label)s?$/g, '').replaceAll('_', ' '))

/** Undefined for what says nothing to a person, such as the id of something unknown. */
function valueText(name: string, value: unknown, names: KnownNames): string | undefined {
  if (typeof value === 'boolean') return value ? 'Yes' : 'No'
  if (typeof value === 'number') return name.endsWith('amount') ? `₹${value.toLocaleString('en-IN')}` : String(value)
  if (Array.isArray(value)) {
    if (value.some(isFields)) return counted(value.length, 'entry', 'entries')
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

function wordsOf(value: string): string {
  if (/^\d{4}-\d\d-\d\d$/.test(value)) return formatShortDate(value)
  if (/^\d{4}-\d\d-\d\dT[\d:.]+(Z|[+-][\d:]+)$/.test(value)) return shortMoment.format(new Date(value))
  // The service's own words: "prefer_not_to_say".
  return /^[a-z]+([_-][a-z]+)*$/.test(value) ? capitalised(value.replaceAll(/[_-]/g, ' ')) : value
}

const isEmpty = (value: unknown) => value === null || value === '' || (Array.isArray(value) && value.length === 0)

function factsOf(body: Fields, names: KnownNames, empty?: string) {
  return Object.entries(body).flatMap(([name, value]): [label: string, value: string][] => {
    if (name === 'institute_id') return []
    const text = isEmpty(value) ? empty : valueText(name, value, names)
    return text === undefined ? [] : [[labelOf(name), text]]
  })
}

/** What a write sets, in the user's words. */
export function changedFacts({ payload }: Pick<OfflineQueueItem, 'payload'>, names: KnownNames) {
  if (!isAdminApiPayload(payload) || !isFields(payload.body)) return []
  // What a new record lacks was never there.
  return factsOf(payload.body, names, payload.method === 'POST' ? undefined : 'removed')
}

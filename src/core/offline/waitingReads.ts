import { isUuid } from '../api/ids.ts'
import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'
import { type Fields, isFields, recordFields } from './waitingFields.ts'

/** Fields that waiting writes set on a record; null when it is to be deleted. */
type WaitingFields = Fields | null

const isPlain = (value: unknown) => [value].flat().every((part) => typeof part !== 'object' || part === null)

/**
 * The fields of a body that reads can show. Lists of objects are left out, because a body may hold only the changed
 * rows; `expectedFields` gives the whole list.
 */
const readableFields = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).filter(([, value]) => value !== undefined && (isPlain(value) || isFields(value))),
  )

/** Merges nested objects, such as settings, so that a change of one field keeps the others. */
const merged = (before: Fields | null | undefined, changes: Fields): Fields => ({
  ...before,
  ...Object.fromEntries(
    Object.entries(changes).map(([name, value]) => {
      const earlier = before?.[name]
      return [name, isFields(earlier) && isFields(value) ? merged(earlier, value) : value]
    }),
  ),
})

/** "/api/v1/students/…" → "students" */
const areaOf = (path: string) => path.split(/[/?]/)[3]

/** Key for a change of all rows of a list, which only an action can make. */
const everyRowOf = (list: string) => `${list}/*`

/** Waiting changes by record id, or by path for records without an id, such as settings. */
function waitingChanges(area: string | undefined, items: readonly OfflineQueueItem[]) {
  const changes = new Map<unknown, WaitingFields>()
  // `items` starts with the newest. Apply the oldest first, so that the newest change wins.
  for (const { payload } of items.toReversed()) {
    if (!isAdminApiPayload(payload) || areaOf(payload.path) !== area) continue
    const { method, path, body, expectedFields } = payload
    const several = Object.entries(expectedFields ?? {}).filter(([id]) => isUuid(id))
    for (const [id, fields] of several) {
      // An action on several records may include one that another waiting change deletes. That record stays deleted.
      if (changes.get(id) !== null) changes.set(id, { ...changes.get(id), ...(fields as Fields) })
    }
    if (several.length > 0) continue
    const pieces = path.split('/')
    // The path of an action ends with its name: "/api/v1/homework/<id>/expire", "/api/v1/notifications/mark-all-read".
    const isAction = expectedFields !== undefined && !isUuid(pieces.at(-1))
    if (isAction) pieces.pop()
    const [id, place] = [pieces.at(-1), pieces.join('/')]
    const key = isUuid(id) ? id : isAction ? everyRowOf(place) : place
    if (method === 'DELETE' || expectedFields === null) {
      changes.set(key, null)
      continue
    }
    const isUpdate = method === 'PATCH' || method === 'PUT'
    const fields = expectedFields ?? (isUpdate && isFields(body) && readableFields(recordFields(body)))
    if (fields) changes.set(key, merged(changes.get(key), fields))
  }
  return changes
}

/**
 * Sets only fields that the record already has, and only values of the same type, so that mappers can read the result.
 */
function withFields(record: Fields, fields: Fields): Fields {
  const fitting = Object.entries(fields).filter(([name, value]) => {
    const present = record[name]
    if (present === undefined || value === undefined) return false
    if (present === null || value === null) return true
    // An empty list does not show the type of its rows, so any list fits.
    if (Array.isArray(present) && Array.isArray(value) && (!present.length || !value.length)) return true
    return typeof present === typeof value && isPlain(present) === isPlain(value)
  })
  const changed = merged(record, Object.fromEntries(fitting))
  // The service builds `displayName` from first name and surname, unless the user has typed a different one.
  const isNameOfParts = record.displayName === fullName(record) && !('displayName' in fields)
  return isNameOfParts ? { ...changed, displayName: fullName(changed) } : changed
}

const fullName = ({ firstName, surname }: Fields) => `${String(firstName)} ${String(surname)}`.trim()

/** Whether a changed record still matches the filters in the URL of the list, such as "?status=pending". */
const staysListed = (filters: Fields, before: Fields, after: Fields) =>
  Object.entries(filters).every(([name, value]) => after[name] === before[name] || String(after[name]) === value)

/** The answer to a read as it will be once everything that waits has been sent. */
export function withWaitingChanges(path: string, answer: unknown, items: readonly OfflineQueueItem[]): unknown {
  const changes = waitingChanges(areaOf(path), items)
  if (changes.size === 0) return answer
  const changeOf = (value: unknown) => (isFields(value) ? changes.get(value.id) : undefined)
  const filters = recordFields(Object.fromEntries(new URLSearchParams(path.split('?')[1])))
  const ofEveryRow = changes.get(everyRowOf(path.replace(/\?.*/, ''))) ?? {}

  function changed(value: unknown): unknown {
    if (Array.isArray(value)) {
      return value.flatMap((item: unknown) => {
        if (changeOf(item) === null) return []
        const next = changed(item)
        return isFields(item) && isFields(next) && !staysListed(filters, item, next) ? [] : [next]
      })
    }
    if (!isFields(value)) return value
    const record = Object.fromEntries(Object.entries(value).map(([name, member]) => [name, changed(member)]))
    return withFields(record, changeOf(value) ?? {})
  }

  const rows = Array.isArray(answer)
    ? answer.map((row: unknown) => (isFields(row) ? withFields(row, ofEveryRow) : row))
    : answer
  const shown = changed(rows)
  return isFields(shown) ? withFields(shown, changes.get(path) ?? {}) : shown
}

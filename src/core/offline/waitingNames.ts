import { isUuid } from '../api/ids.ts'
import { formatShortDate } from '../format/dates.ts'
import { getAdminQueryClient } from '../query/sharedClient.ts'
import { type Fields, isFields, recordFields } from './waitingFields.ts'

/** What people and things are called, by their ids. */
export type KnownNames = ReadonlyMap<unknown, string>

/** Any record, row or body bears its name in one of these, and some in that of the person it belongs to. */
function nameOf({
  displayName,
  name,
  firstName,
  surname,
  title,
  studentName,
  counterpartLabel,
}: Fields): string | undefined {
  const parts = [firstName, surname].filter((part) => typeof part === 'string').join(' ')
  return [displayName, name, parts, title, studentName, counterpartLabel].find(
    (text): text is string => typeof text === 'string' && text.trim() !== '',
  )
}

/** All names that the screens of this device know. */
export function knownNames(): KnownNames {
  const names = new Map<unknown, string>()
  const nameless = new Set<Fields>()
  const note = (id: unknown, name: unknown) => {
    if (isUuid(id) && typeof name === 'string' && !names.has(id)) names.set(id, name)
  }
  const lookThrough = (value: unknown) => {
    if (Array.isArray(value)) value.forEach(lookThrough)
    if (!isFields(value)) return
    note(value.id, nameOf(value))
    if (isUuid(value.id) && !names.has(value.id)) nameless.add(value)
    for (const [key, member] of Object.entries(value)) {
      // "parentId" stands beside "parentName".
      if (key.endsWith('Id')) note(member, value[`${key.slice(0, -2)}Name`])
      else lookThrough(member)
    }
  }
  for (const query of getAdminQueryClient()?.getQueryCache().getAll() ?? []) lookThrough(query.state.data)
  for (const record of nameless) note(record.id, names.get(record.studentId) ?? placeOf(record, names))
  return names
}

/** "Class 6 A, 5 Jun 2026": a register has no other name. */
function placeOf({ classId, sectionId, attendanceDate }: Fields, names: KnownNames): string | undefined {
  const place = [names.get(classId), names.get(sectionId)]
  if (place.includes(undefined)) return undefined
  return place.join(' ') + (typeof attendanceDate === 'string' ? `, ${formatShortDate(attendanceDate)}` : '')
}

/**
 * Whom or what a write concerns: the record that it changes, else the student in it, else what it calls itself. Asked
 * when the write is queued, since the screens that know the name may be gone by the time that somebody wonders.
 */
export function subjectOfWrite(path: string, body: unknown, names = knownNames()): string | undefined {
  const fields = isFields(body) ? recordFields(body) : {}
  const { studentId, teacherId, parentId, staffId, driverId } = fields
  const [record] = path.split(/[/?]/).flatMap((piece) => names.get(piece) ?? [])
  const [person] = [teacherId, parentId, staffId, driverId].flatMap((id) => names.get(id) ?? [])
  return record ?? names.get(studentId) ?? nameOf(fields) ?? person ?? placeOf(fields, names)
}

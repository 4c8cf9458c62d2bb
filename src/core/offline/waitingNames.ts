import { isUuid } from '../api/ids.ts'
import { formatShortDate } from '../format/dates.ts'
import { getAdminQueryClient } from '../query/sharedClient.ts'
import { type Fields, isFields, recordFields } from './waitingFields.ts'

/** What people and things are called, by their ids. */
export type KnownNames = ReadonlyMap<unknown, string>

/** Any record, row or body bears its name in one of these. */
function nameOf({ displayName, name, firstName, surname, title, counterpartLabel }: Fields): string | undefined {
  const parts = [firstName, surname].filter((part) => typeof part === 'string').join(' ')
  return [displayName, name, parts, title, counterpartLabel].find(
    (text): text is string => typeof text === 'string' && text.trim() !== '',
  )
}

/** What tells people of one name apart. */
function markOf({ admissionNumber, phone, rollNo, classLabel, sectionLabel }: Fields): string | undefined {
  const place = rollNo ? [classLabel, sectionLabel].filter(Boolean).join(' ') : undefined
  return [admissionNumber, phone, place].find((text): text is string => typeof text === 'string' && text !== '')
}

/** All names that the screens of this device know. */
export function knownNames(): KnownNames {
  const names = new Map<unknown, string>()
  const marks = new Map<unknown, string>()
  const nameless = new Set<Fields>()
  const note = (id: unknown, name: unknown) => {
    if (isUuid(id) && typeof name === 'string' && !names.has(id)) names.set(id, name)
  }
  const lookThrough = (value: unknown) => {
    if (Array.isArray(value)) value.forEach(lookThrough)
    if (!isFields(value)) return
    note(value.id, nameOf(value))
    const mark = markOf(value)
    if (isUuid(value.id) && mark) marks.set(value.id, mark)
    if (isUuid(value.id) && !names.has(value.id)) nameless.add(value)
    for (const [key, member] of Object.entries(value)) {
      // "parentId" stands beside "parentName".
      if (key.endsWith('Id')) note(member, value[`${key.slice(0, -2)}Name`])
      else lookThrough(member)
    }
  }
  for (const query of getAdminQueryClient()?.getQueryCache().getAll() ?? []) lookThrough(query.state.data)
  const bearers = new Map<string | undefined, unknown[]>()
  for (const id of marks.keys()) bearers.set(names.get(id), [...(bearers.get(names.get(id)) ?? []), id])
  for (const [name, ids] of bearers) {
    if (name && ids.length > 1) for (const id of ids) names.set(id, `${name} (${marks.get(id)})`)
  }
  // A payment is called like its student.
  for (const record of nameless) {
    note(record.id, names.get(record.studentId) ?? record.studentName ?? placeOf(record, names))
  }
  return names
}

/** "Class 6 A, 5 Jun 2026", "Physics, Class 11 A": a register or a marks sheet has no other name. */
function placeOf({ classId, sectionId, subjectId, attendanceDate }: Fields, names: KnownNames): string | undefined {
  const place = [names.get(classId), names.get(sectionId)]
  if (place.includes(undefined)) return undefined
  const day = typeof attendanceDate === 'string' ? formatShortDate(attendanceDate) : undefined
  return [names.get(subjectId), place.join(' '), day].filter(Boolean).join(', ')
}

/**
 * Whom or what a write concerns: the record that it changes, with the student who is linked to it, else what it calls
 * itself. Asked when the write is queued, since the screens that know the name may be gone by the time that somebody
 * wonders.
 */
export function subjectOfWrite(path: string, body: unknown, names = knownNames()): string | undefined {
  const fields = isFields(body) ? recordFields(body) : {}
  const { studentId, teacherId, parentId, staffId, driverId } = fields
  const records = [...path.split(/[/?]/), studentId].flatMap((id) => names.get(id) ?? [])
  const [person] = [teacherId, parentId, staffId, driverId].flatMap((id) => names.get(id) ?? [])
  return [...new Set(records)].join(' · ') || (nameOf(fields) ?? placeOf(fields, names) ?? person)
}

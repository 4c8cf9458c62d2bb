import { isUuid } from '../api/ids.ts'
import { classSectionLabel } from '../format/classSectionLabel.ts'
import { formatShortDate } from '../format/dates.ts'
import { getAdminQueryClient } from '../query/sharedClient.ts'
import { type Fields, isFields, recordFields } from './waitingFields.ts'

/** Names of people and things by id. */
export type KnownNames = ReadonlyMap<unknown, string>

/** Reads the name from whichever of these fields is present. */
function nameOf({ displayName, name, firstName, surname, title, counterpartLabel }: Fields): string | undefined {
  const parts = [firstName, surname].filter((part) => typeof part === 'string').join(' ')
  return [displayName, name, parts, title, counterpartLabel].find(
    (text): text is string => typeof text === 'string' && text.trim() !== '',
  )
}

/** Text that distinguishes people with the same name, such as the admission number. */
function detailOf({ admissionNumber, phone, rollNo, classLabel, sectionLabel }: Fields): string | undefined {
  const place = rollNo ? [classLabel, sectionLabel].filter(Boolean).join(' ') : undefined
  return [admissionNumber, phone, place].find((text): text is string => typeof text === 'string' && text !== '')
}

/** The names of all records in the query cache. */
export function knownNames(): KnownNames {
  const names = new Map<unknown, string>()
  const details = new Map<unknown, string>()
  const nameless = new Set<Fields>()
  const note = (id: unknown, name: unknown) => {
    if (isUuid(id) && typeof name === 'string' && !names.has(id)) names.set(id, name)
  }
  const lookThrough = (value: unknown) => {
    if (Array.isArray(value)) value.forEach(lookThrough)
    if (!isFields(value)) return
    note(value.id, nameOf(value))
    const detail = detailOf(value)
    if (isUuid(value.id) && detail) details.set(value.id, detail)
    if (isUuid(value.id) && !names.has(value.id)) nameless.add(value)
    for (const [key, member] of Object.entries(value)) {
      // The name for "parentId" is in "parentName".
      if (key.endsWith('Id')) note(member, value[`${key.slice(0, -2)}Name`])
      else lookThrough(member)
    }
  }
  for (const query of getAdminQueryClient()?.getQueryCache().getAll() ?? []) lookThrough(query.state.data)
  // Tell people with the same name apart: "Ravi Rao (NG-7)".
  const idsByName = new Map<string | undefined, unknown[]>()
  for (const id of details.keys()) idsByName.set(names.get(id), [...(idsByName.get(names.get(id)) ?? []), id])
  for (const [name, ids] of idsByName) {
    if (name && ids.length > 1) for (const id of ids) names.set(id, `${name} (${details.get(id)})`)
  }
  // Records without a name of their own, such as payments, get the name of their student or class.
  for (const record of nameless) {
    note(record.id, names.get(record.studentId) ?? record.studentName ?? placeOf(record, names))
  }
  return names
}

/** Name for a register or marks sheet: "Class 6 · Sec A, 5 Jun 2026" or "Physics, Class 11 · Sec A". */
function placeOf({ classId, sectionId, subjectId, attendanceDate }: Fields, names: KnownNames): string | undefined {
  const [level, section] = [names.get(classId), names.get(sectionId)]
  if (level === undefined || section === undefined) return undefined
  // The list of classes already names its sections in full.
  const place = section.startsWith(level) ? section : classSectionLabel(level, section)
  const day = typeof attendanceDate === 'string' ? formatShortDate(attendanceDate) : undefined
  return [names.get(subjectId), place, day].filter(Boolean).join(', ')
}

/**
 * Name of what a write concerns: the changed record and its linked student, else the name in the body. Found when the
 * write is queued, because the names may have left the query cache by the time the user opens the queue.
 */
export function subjectOfWrite(path: string, body: unknown, names = knownNames()): string | undefined {
  const fields = isFields(body) ? recordFields(body) : {}
  const { studentId, teacherId, parentId, staffId, driverId } = fields
  const records = [...path.split(/[/?]/), studentId].flatMap((id) => names.get(id) ?? [])
  const [person] = [teacherId, parentId, staffId, driverId].flatMap((id) => names.get(id) ?? [])
  return [...new Set(records)].join(' · ') || (nameOf(fields) ?? placeOf(fields, names) ?? person)
}

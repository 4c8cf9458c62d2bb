import { stripClassLabelPrefix } from './classNames.ts'

/**
 * Access rights and attendance reports name a section "10::A" and a student "stu:10:A:07": the same in every year, and
 * whichever way people write the class.
 */

export type StudentKey = `stu:${string}:${string}:${string}`

type MaybeText = string | null | undefined

const sectionPart = (section: string) => section.trim().toUpperCase()

export const buildSectionKey = (classLabel: string, section: string) =>
  `${stripClassLabelPrefix(classLabel)}::${sectionPart(section)}`

/** A key without a section stands for the whole class. */
export function normalizeSectionKey(key: MaybeText): string {
  const [classLabel = '', ...section] = (key ?? '').trim().split('::')
  return section.length > 0 ? buildSectionKey(classLabel, section.join('::')) : stripClassLabelPrefix(classLabel)
}

export const normalizeSectionKeys = (keys: readonly MaybeText[]): string[] => [
  ...new Set(keys.map(normalizeSectionKey).filter(Boolean)),
]

/** "7" → "07" */
function rollNumberKeyPart(rollNo: MaybeText): string {
  const roll = rollNo?.trim() || '0'
  return /^\d+$/.test(roll) ? roll.padStart(2, '0') : roll.replace(/\s/g, '')
}

interface Place {
  classLabel: string
  section: string
}

const studentKey = ({ classLabel, section }: Place, end: string): StudentKey =>
  `stu:${stripClassLabelPrefix(classLabel)}:${sectionPart(section)}:${end}`

export const buildStudentKey = ({ rollNo, ...place }: Place & { rollNo: MaybeText }) =>
  studentKey(place, rollNumberKeyPart(rollNo))

export function parseStudentKey(text: string) {
  const [, classId, section, rollNo] = /^stu:([^:]+):([^:]+):(.+)$/i.exec(text.trim()) ?? []
  return classId && section && rollNo ? { classId, section: section.toUpperCase(), rollNo } : null
}

const isStudentKey = (text: string): text is StudentKey => parseStudentKey(text) !== null

/** Students without a roll number are told apart by the end of their id. */
export function studentKeyForRecord({ id, rollNo, ...place }: Place & { id?: string; rollNo?: MaybeText }): StudentKey {
  if (rollNo?.trim()) return buildStudentKey({ ...place, rollNo })
  if (id && isStudentKey(id)) return id
  return studentKey(place, id?.replace(/[^a-z\d]/gi, '').slice(-8) || 'x')
}

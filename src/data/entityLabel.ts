type EntityKind =
  'Student' | 'Teacher' | 'Class' | 'Subject' | 'Section' | 'Sec' | 'Exam' | 'Candidate' | 'Job' | 'Route' | 'User'

export interface Coded {
  name?: string | null
  code?: string | null
}

/** Name of a class, section or subject, else its code, else "". */
export const nameOrCode = (record: Coded | undefined) => record?.name?.trim() || record?.code?.trim() || ''
export const codeOrName = (record: Coded | undefined) => record?.code?.trim() || record?.name?.trim() || ''

/** "Teacher · 4ac7fd89", for a related record whose name is not at hand. */
export const fallbackEntityLabel = (id: string | null | undefined, kind: EntityKind) =>
  `${kind} · ${id?.trim().slice(0, 8) || '—'}`

/** "Teacher 4ac7fd89": daily records leave out the dot. */
export const shortEntityLabel = (id: string, kind: EntityKind | 'Cls') => `${kind} ${id.slice(0, 8)}`

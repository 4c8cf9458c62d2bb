type EntityKind =
  'Student' | 'Teacher' | 'Class' | 'Subject' | 'Section' | 'Sec' | 'Exam' | 'Candidate' | 'Job' | 'Route' | 'User'

/** "Teacher · 4ac7fd89", for a related record whose name is not at hand. */
export const fallbackEntityLabel = (id: string | null | undefined, kind: EntityKind) =>
  `${kind} · ${id?.trim().slice(0, 8) || '—'}`

/** "Teacher 4ac7fd89": daily records leave out the dot. */
export const shortEntityLabel = (id: string, kind: EntityKind | 'Cls') => `${kind} ${id.slice(0, 8)}`

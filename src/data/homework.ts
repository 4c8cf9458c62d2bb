import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

export interface HomeworkDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  sectionId: Uuid
  subjectId: Uuid
  teacherId: Uuid
  title: string
  description: string | null
  instructions: string | null
  /** "homework", "assignment", "project" …; shown as it comes. */
  kind: string
  status: 'draft' | 'published' | 'expired'
  dueDate: DateKey
  publishedAt: IsoTime | null
  updatedAt: IsoTime
}

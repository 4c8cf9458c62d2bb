import type { ClockTime, IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

export interface ExamPaperDto {
  id: Uuid
  subjectId: Uuid
  paperDate: DateKey
  startsAt: ClockTime
  endsAt: ClockTime
  room: string | null
  invigilatorTeacherId: Uuid | null
}

export interface ExamDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  name: string
  /** Heading of the printed timetable. */
  header: string | null
  startDate: DateKey
  endDate: DateKey
  defaultStartsAt: ClockTime | null
  defaultEndsAt: ClockTime | null
  totalMarks: number
  internalMarks: number | null
  externalMarks: number | null
  audienceScope: 'year' | 'section'
  /** Empty for the whole year. */
  targetSections: { sectionId: Uuid; classId: Uuid }[]
  subjectSchedules: ExamPaperDto[]
  scheduleStatus: 'draft' | 'published'
  /** "closed" once the results are closed. */
  lifecycleStatus: string
  updatedAt: IsoTime
}

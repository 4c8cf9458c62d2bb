import { getAdminApiClient } from '../core/api/admin.ts'
import { optionalUuid, requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { ActiveStatus, ClockTime, Uuid } from '../core/api/wireTypes.ts'

export interface TimetableSlotDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  classId: Uuid
  sectionId: Uuid
  teacherAssignmentId: Uuid
  /** 1 Monday to 7 Sunday. */
  dayOfWeek: number
  /** From 1; breaks are not counted. */
  periodIndex: number
  startsAt: ClockTime
  endsAt: ClockTime
  room: string | null
  /** Active is published, inactive a draft. */
  status: ActiveStatus
}

/** This teacher teaches this subject in this section. */
export interface TimetableAssignmentDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  classId: Uuid
  sectionId: Uuid
  subjectId: Uuid
  teacherId: Uuid
  status: ActiveStatus
}

export interface TimetableFilter {
  instituteId: Uuid
  academicYearId?: Uuid
  sectionId?: Uuid
  teacherId?: Uuid
}

export interface TimetableAssignmentFilter {
  instituteId: Uuid
  sectionId?: Uuid
  academicYearId?: Uuid
  classId?: Uuid
  status?: string
}

export async function listTimetable(
  { instituteId, academicYearId, sectionId, teacherId }: TimetableFilter,
  client = getAdminApiClient(),
) {
  return client.get<TimetableSlotDto[]>(
    withQuery('/api/v1/timetable', {
      institute_id: requireUuid(instituteId, 'institute_id'),
      academic_year_id: academicYearId,
      section_id: sectionId,
      teacher_id: teacherId,
    }),
  )
}

export async function listTimetableAssignments(filter: TimetableAssignmentFilter, client = getAdminApiClient()) {
  const institute_id = requireUuid(filter.instituteId, 'institute_id')
  const section_id = optionalUuid(filter.sectionId, 'section_id')
  const academic_year_id = optionalUuid(filter.academicYearId, 'academic_year_id')
  const class_id = optionalUuid(filter.classId, 'class_id')
  return client.get<TimetableAssignmentDto[]>(
    withQuery('/api/v1/timetable/assignments', {
      institute_id,
      academic_year_id,
      section_id,
      class_id,
      status: filter.status,
    }),
  )
}

import { getAdminApiClient } from '../core/api/admin.ts'
import { optionalUuid, requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { ActiveStatus, Uuid } from '../core/api/wireTypes.ts'
import { fallbackEntityLabel } from './entityLabel.ts'
import type { SubjectDto } from './subjects.ts'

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

export interface TeacherAssignmentItem extends TimetableAssignmentDto {
  /** "Mathematics · Asha Rao" */
  label: string
}

export interface TimetableAssignmentFilter {
  instituteId: Uuid
  sectionId?: Uuid
  academicYearId?: Uuid
  classId?: Uuid
  status?: string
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

export function teacherAssignmentDtosToItems(
  assignments: TimetableAssignmentDto[],
  teachersById?: ReadonlyMap<Uuid, { name: string }>,
  subjectsById?: ReadonlyMap<Uuid, Pick<SubjectDto, 'name' | 'code'>>,
): TeacherAssignmentItem[] {
  if (!Array.isArray(assignments)) throw new TypeError('Teacher assignment API response must be an array')
  return assignments.map((assignment) => {
    const { subjectId, teacherId } = assignment
    const subject = subjectsById?.get(subjectId)
    const subjectLabel = subject?.name?.trim() || subject?.code?.trim() || fallbackEntityLabel(subjectId, 'Subject')
    const teacherLabel = teachersById?.get(teacherId)?.name || fallbackEntityLabel(teacherId, 'Teacher')
    return { ...assignment, label: `${subjectLabel} · ${teacherLabel}` }
  })
}

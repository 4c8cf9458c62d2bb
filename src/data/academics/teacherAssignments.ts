import { getAdminApiClient } from '../../core/api/admin.ts'
import { optionalUuid, requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { ActiveStatus, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import {
  type AdminQuery,
  adminQueryHook,
  instituteEnabled,
  instituteQuery,
  recordQuery,
} from '../../core/query/useAdminQuery.ts'
import { type ById, byId } from '../byId.ts'
import { fallbackEntityLabel, nameOrCode } from '../entityLabel.ts'
import { type AdminListResult, loadMappedList, requireList, rowsOrEmpty } from '../loading.ts'
import { loadTeacherLookup } from '../people/teachers.ts'
import { listSubjects, type SubjectDto } from './subjects.ts'

/** Says that a teacher teaches a subject in a section. */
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

interface TimetableAssignmentFilter {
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

/**
 * Leaves out the assignments of teachers who have left, because the service keeps these assignments. If no teachers
 * could be read, all assignments stay.
 */
export function withoutFormerTeachers<Row extends Pick<TimetableAssignmentDto, 'teacherId'>>(
  assignments: Row[],
  teachersById: ById<unknown>,
): Row[] {
  return teachersById.size === 0 ? assignments : assignments.filter(({ teacherId }) => teachersById.has(teacherId))
}

function teacherAssignmentDtosToItems(
  assignments: TimetableAssignmentDto[],
  teachersById?: ById<{ name: string }>,
  subjectsById?: ById<Pick<SubjectDto, 'name' | 'code'>>,
): TeacherAssignmentItem[] {
  return requireList(assignments, 'Teacher assignment').map((assignment) => {
    const { subjectId, teacherId } = assignment
    const teacherLabel = teachersById?.get(teacherId)?.name || fallbackEntityLabel(teacherId, 'Teacher')
    return { ...assignment, label: `${subjectLabel(subjectId, subjectsById)} · ${teacherLabel}` }
  })
}

function subjectLabel(subjectId: Uuid, subjectsById?: ById<Pick<SubjectDto, 'name' | 'code'>>) {
  return nameOrCode(subjectsById?.get(subjectId)) || fallbackEntityLabel(subjectId, 'Subject')
}

/** Who teaches what in one section. */
export async function loadSectionTeachers(
  sectionId: Uuid | null,
  instituteId: Uuid | null,
): Promise<AdminListResult<TeacherAssignmentItem>> {
  const read = (id: Uuid) =>
    Promise.all([
      listTimetableAssignments({ instituteId: id, sectionId: requireUuid(sectionId, 'section_id'), status: 'active' }),
      loadTeacherLookup(id),
      rowsOrEmpty(listSubjects({ instituteId: id })),
    ])
  return loadMappedList(
    instituteId,
    read,
    ([assignments, teachers, subjects]) =>
      teacherAssignmentDtosToItems(withoutFormerTeachers(assignments, teachers), teachers, byId(subjects)),
    'Failed to load assignments',
  )
}

/** The subjects that a teacher gives in any section, whatever the teacher's own record says. */
async function loadTaughtSubjects(instituteId: Uuid, teacherId: Uuid): Promise<string[]> {
  const [assignments, subjects] = await Promise.all([
    listTimetableAssignments({ instituteId, status: 'active' }),
    listSubjects({ instituteId }),
  ])
  const subjectsById = byId(subjects)
  const own = assignments.filter((assignment) => assignment.teacherId === teacherId)
  return [...new Set(own.map(({ subjectId }) => subjectLabel(subjectId, subjectsById)))]
}

const taughtSubjectsQuery = (instituteId: Uuid | null, teacherId: Uuid, enabled = true): AdminQuery<string[]> => ({
  queryKey: adminQueryKeys.timetable(instituteId, 'taught-by', teacherId),
  queryFn: () => loadTaughtSubjects(instituteId ?? '', teacherId),
  enabled: instituteEnabled(instituteId, enabled),
})

/** Who teaches what in all sections and years. */
export const assignmentCatalogueQuery = instituteQuery(adminQueryKeys.catalogAssignments, (id) =>
  listTimetableAssignments({ instituteId: id ?? '', status: 'active' }),
)

const sectionTeachersQuery = recordQuery(adminQueryKeys.sectionTeachers, loadSectionTeachers)

/** All assignments of one section. Includes ended ones, because the section's timetable may still refer to them. */
const sectionAssignmentsQuery = recordQuery(adminQueryKeys.sectionAssignments, (sectionId, instituteId) =>
  listTimetableAssignments({ instituteId: instituteId ?? '', sectionId: sectionId ?? '' }),
)

export const useSectionTeachersQuery = adminQueryHook(sectionTeachersQuery)
export const useSectionAssignmentsQuery = adminQueryHook(sectionAssignmentsQuery)
export const useCatalogAssignmentsQuery = adminQueryHook(assignmentCatalogueQuery)
export const useTaughtSubjectsQuery = adminQueryHook(taughtSubjectsQuery)

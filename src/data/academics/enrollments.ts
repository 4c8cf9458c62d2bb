import { getAdminApiClient } from '../../core/api/admin.ts'
import { optionalUuid, requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import { byId } from '../byId.ts'
import type { ClassRecords } from '../classes/classes.ts'
import { codeOrName, nameOrCode } from '../entityLabel.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

export type EnrollmentStatus = 'active' | 'completed' | 'transferred' | 'dropped_out' | 'graduated'

/** One student in one section for one academic year. */
export interface EnrollmentDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  studentId: Uuid
  studentName: string
  classId: Uuid
  sectionId: Uuid
  /** Usually digits. */
  rollNo: string
  status: EnrollmentStatus
  enrolledOn: DateKey
  withdrawnOn: DateKey | null
}

/** Whether the student has left during the year. The other enrollments last until its end. */
export const hasLeftEarly = ({ status }: Pick<EnrollmentDto, 'status'>) =>
  status === 'transferred' || status === 'dropped_out'

/** An enrollment with the names of its class and section. */
export interface EnrollmentListItem extends EnrollmentDto {
  classLabel: string
  sectionLabel: string
}

export interface EnrollmentFilters {
  academicYearId?: Uuid
  classId?: Uuid
  sectionId?: Uuid
  status?: string
}

interface EnrollmentsRequest extends EnrollmentFilters {
  instituteId: Uuid
  studentId?: Uuid
}

export async function listEnrollments(request: EnrollmentsRequest, client = getAdminApiClient()) {
  const institute_id = requireUuid(request.instituteId, 'institute_id')
  const section_id = optionalUuid(request.sectionId, 'section_id')
  const class_id = optionalUuid(request.classId, 'class_id')
  const academic_year_id = optionalUuid(request.academicYearId, 'academic_year_id')
  const student_id = optionalUuid(request.studentId, 'student_id')
  const filters = { academic_year_id, class_id, section_id, student_id, status: request.status }
  return client.get<EnrollmentDto[]>(withQuery('/api/v1/enrollments', { institute_id, ...filters }))
}

const STATUS_LABELS: Record<string, string> = {
  active: 'Active',
  completed: 'Completed',
  transferred: 'Transferred',
  dropped_out: 'Dropped out',
  graduated: 'Graduated',
} satisfies Record<EnrollmentStatus, string>

export const enrollmentStatusLabel = (status: string) => STATUS_LABELS[status] ?? status

export function enrollmentDtosToListItems(enrollments: EnrollmentDto[], catalogue: ClassRecords): EnrollmentListItem[] {
  const [classesById, sectionsById] = [byId(catalogue.classes), byId(catalogue.sections)]
  return enrollments.map((enrollment) => {
    const section = sectionsById.get(enrollment.sectionId)
    const level = classesById.get(enrollment.classId) ?? classesById.get(section?.classId ?? '')
    return {
      ...enrollment,
      classLabel: nameOrCode(level) || '—',
      sectionLabel: codeOrName(section) || '—',
    }
  })
}

const requireEnrollments = (answer: EnrollmentDto[]) => requireList(answer, 'Enrollments')

export async function loadEnrollmentsList(
  instituteId: Uuid | null,
  filters: EnrollmentFilters = {},
): Promise<AdminListResult<EnrollmentDto>> {
  return loadMappedList(
    instituteId,
    (id) => listEnrollments({ instituteId: id, ...filters }),
    requireEnrollments,
    'Failed to load enrollments',
  )
}

/** Turns missing and empty filters into null, so that equal filters share a cache key. */
const enrollmentsQueryFilters = ({ academicYearId, classId, sectionId, status }: EnrollmentFilters) => ({
  academicYearId: academicYearId || null,
  classId: classId || null,
  sectionId: sectionId || null,
  status: status || null,
})

export const enrollmentsQuery = (
  instituteId: Uuid | null,
  filters: EnrollmentFilters = {},
  enabled = true,
): AdminQuery<AdminListResult<EnrollmentDto>> => ({
  queryKey: adminQueryKeys.enrollments(instituteId, enrollmentsQueryFilters(filters)),
  queryFn: () => loadEnrollmentsList(instituteId, filters),
  enabled: instituteEnabled(instituteId, enabled),
})

export const useEnrollmentsListQuery = adminQueryHook(enrollmentsQuery)

/** The current students of a section. Like the section itself, they are read again each time it is opened. */
export const useSectionStudentsQuery = adminQueryHook((instituteId: Uuid | null, sectionId: Uuid) => ({
  ...enrollmentsQuery(instituteId, { sectionId, status: 'active' }),
  queryKey: adminQueryKeys.sectionStudents(instituteId, sectionId),
}))

const ENDED: readonly EnrollmentStatus[] = ['completed', 'transferred', 'dropped_out', 'graduated']

/**
 * Loads only the enrollments that have ended. In the active year there are few of them, so this is much faster than
 * loading all enrollments.
 */
export async function loadEndedEnrollments(instituteId: Uuid | null, academicYearId: Uuid | undefined) {
  const read = async (id: Uuid) => {
    const ofYear = { instituteId: id, academicYearId }
    return (await Promise.all(ENDED.map((status) => listEnrollments({ ...ofYear, status })))).flat()
  }
  return loadMappedList(instituteId, read, requireEnrollments, 'Failed to load enrollments')
}

export const endedEnrollmentsQuery = (
  instituteId: Uuid | null,
  academicYearId: Uuid | undefined,
): AdminQuery<AdminListResult<EnrollmentDto>> => ({
  queryKey: adminQueryKeys.enrollments(instituteId, { academicYearId, status: 'ended' }),
  queryFn: () => loadEndedEnrollments(instituteId, academicYearId),
  enabled: instituteEnabled(instituteId, Boolean(academicYearId)),
  // If a colleague has just promoted a class, its students are in no class list and are only found here.
  staleTime: BUSY_FRESH_MS,
})

export const useEndedEnrollmentsQuery = adminQueryHook(endedEnrollmentsQuery)

import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import {
  fetchAllCursorPages,
  fetchCursorPage,
  findCursorPage,
  pagePath,
  withRateLimitRetry,
} from '../../core/api/lists.ts'
import type { AccessStatus, IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { requestedClass, requestedName, searchFor } from '../../core/format/searchText.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminCacheKey, cachedAdminFetch } from '../../core/query/memoryCache.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { type AdminPages, adminPagesHook } from '../../core/query/useAdminPages.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled, recordQuery } from '../../core/query/useAdminQuery.ts'
import { shortClassSectionLabel } from '../classes/classSectionLabel.ts'
import { type Coded, nameOrCode } from '../entityLabel.ts'
import { type AdminListResult, type AdminLoadResult, loadMappedList, requireList, rowsOrEmpty } from '../loading.ts'
import { readKnown } from '../readKnown.ts'
import { loadRecord, ownRecord } from '../recordLoading.ts'

export const GENDERS = ['female', 'male', 'other', 'prefer_not_to_say'] as const
export type Gender = (typeof GENDERS)[number]
export type StudentStatus = 'active' | 'at-risk' | 'watch' | 'inactive' | 'graduated'
export type GuardianRelationship = 'mother' | 'father' | 'guardian'

export interface StudentDto {
  id: Uuid
  instituteId: Uuid
  firstName: string
  surname: string
  displayName: string
  /** "Class 10" */
  classLabel: string | null
  /** "A" */
  sectionLabel: string | null
  rollNo: string | null
  admissionNumber: string | null
  status: StudentStatus
  accessStatus: AccessStatus
  gender: Gender
  dateOfBirth: DateKey | null
  address: string | null
  bloodGroup: string | null
  emergencyContact: string | null
  house: string | null
  legacyCode: string | null
  /** Null: the student has no photo, so no photo link is asked for. */
  photoAssetPath: string | null
  /** Set when the student has a portal login. */
  userProfileId: Uuid | null
  updatedAt: IsoTime
  /** Only set in the response to creating a student together with a link to a parent. */
  parentId?: Uuid
}

/** A student's link to a parent. */
export interface GuardianLinkDto {
  linkId: Uuid
  parentId: Uuid
  parentName: string
  relationship: GuardianRelationship
  isPrimary: boolean
  isEmergencyContact: boolean
  phone: string | null
  email: string | null
}

export interface StudentListItem {
  id: Uuid
  name: string
  firstName: string
  surname: string
  displayName: string
  /** "Class 10-A" */
  grade: string
  classLabel: string | null
  sectionLabel: string | null
  rollNo: string | null
  admissionNumber: string | null
  status: StudentStatus
  accessStatus: AccessStatus
  gender: Gender
  dateOfBirth: DateKey | null
  emergencyContact: string | null
  photoAssetPath: string | null
}

/** "Mira Sen (Class 10-A)", or only the name of a student without a class. */
export const nameWithClass = ({ name, grade, classLabel }: Pick<StudentListItem, 'name' | 'grade' | 'classLabel'>) =>
  classLabel ? `${name} (${grade})` : name

/** Whether the student has left. Uses the status in the student's profile, not the status of the enrollment. */
export const hasLeft = ({ status }: Pick<StudentListItem, 'status'>) => status === 'inactive' || status === 'graduated'

export interface StudentDetailItem extends StudentListItem {
  instituteId: Uuid
  address: string
  bloodGroup: string | null
  house: string | null
  legacyCode: string | null
  updatedAt: IsoTime
}

export interface StudentFilters {
  status?: string
  classLabel?: string
  sectionLabel?: string
  /** As it was typed: a name, a number, a class. */
  q?: string
}

interface StudentsRequest extends StudentFilters {
  instituteId: Uuid
}

function studentsPath(request: StudentsRequest, cursor?: string | null) {
  const { instituteId, status, classLabel, sectionLabel, q } = request
  const filters = {
    status,
    ...toWire({ classLabel: classLabel?.trim() || requestedClass(q), sectionLabel: sectionLabel?.trim() }),
    q: requestedName(q),
  }
  return pagePath('/api/v1/students', requireUuid(instituteId, 'institute_id'), filters, cursor)
}

export async function listStudentsPage(
  request: StudentsRequest & { cursor?: string | null },
  client = getAdminApiClient(),
) {
  return fetchCursorPage<StudentDto>(client, studentsPath(request, request.cursor))
}

export async function listStudents(request: StudentsRequest, client = getAdminApiClient()) {
  return fetchAllCursorPages<StudentDto>(client, (cursor) => studentsPath(request, cursor))
}

export async function getStudent(studentId: Uuid, client = getAdminApiClient()) {
  return client.get<StudentDto>(`/api/v1/students/${requireUuid(studentId, 'student_id')}`)
}

export async function getStudentGuardians(studentId: Uuid, client = getAdminApiClient()) {
  return client.get<GuardianLinkDto[]>(`/api/v1/students/${requireUuid(studentId, 'student_id')}/guardians`)
}

/**
 * Returns a filter for the students that match a search. The service's matches are filtered again, because the service
 * also searches ids that users cannot see, and understands neither "7-B" nor "Rao Anil".
 */
function passSearch(q: string | undefined) {
  const isFound = searchFor(q)
  return ({ name, admissionNumber, rollNo, grade }: StudentListItem) => isFound([name, admissionNumber, rollNo, grade])
}

export const findStudents = async (request: StudentsRequest) =>
  studentDtosToListItems(await listStudents(request)).filter(passSearch(request.q))

/** All students of the institute, shared by the screens that open together. */
export async function loadStudentsDirectory(instituteId: Uuid) {
  return cachedAdminFetch(adminCacheKey('students', instituteId), () =>
    withRateLimitRetry(() => listStudents({ instituteId })),
  )
}

/**
 * Whether the class label already contains the section, as at some institutes: "10-A", "10A". The 2 of "Class 12" is
 * not a section.
 */
function holdsSection(className: string, section: string): boolean {
  if (!className.endsWith(section)) return false
  const before = className.slice(0, -section.length)
  return before.endsWith('-') || (/^\D/.test(section) && /(^|[\d\s])$/.test(before))
}

/** "Class 10" and "A" → "Class 10-A" */
export function buildStudentGradeLabel(classLabel?: string | null, sectionLabel?: string | null): string {
  const name = textOrNull(classLabel)
  const section = textOrNull(sectionLabel)
  if (!name || !section) return name ?? section ?? '—'
  return holdsSection(name, section) ? name : shortClassSectionLabel(name, section)
}

const STATUSES = new Set<string>(['active', 'at-risk', 'watch', 'inactive', 'graduated'] satisfies StudentStatus[])

export function studentDtoToListItem(student: StudentDto): StudentListItem {
  const firstName = student.firstName?.trim() ?? ''
  const surname = student.surname?.trim() ?? ''
  const name = textOrNull(student.displayName) ?? textOrNull(`${firstName} ${surname}`) ?? 'Student'
  return {
    id: student.id,
    name,
    firstName,
    surname,
    displayName: name,
    grade: buildStudentGradeLabel(student.classLabel, student.sectionLabel),
    classLabel: textOrNull(student.classLabel),
    sectionLabel: textOrNull(student.sectionLabel),
    rollNo: textOrNull(student.rollNo),
    admissionNumber: textOrNull(student.admissionNumber),
    status: STATUSES.has(student.status) ? student.status : 'active',
    accessStatus: student.accessStatus ?? 'active',
    gender: student.gender ?? 'prefer_not_to_say',
    dateOfBirth: student.dateOfBirth ?? null,
    emergencyContact: textOrNull(student.emergencyContact),
    photoAssetPath: student.photoAssetPath ?? null,
  }
}

export function studentDtosToListItems(students: StudentDto[]): StudentListItem[] {
  return requireList(students, 'Students').map(studentDtoToListItem)
}

export function studentDtoToDetailItem(student: StudentDto): StudentDetailItem {
  return {
    ...studentDtoToListItem(student),
    instituteId: student.instituteId,
    address: student.address?.trim() || '—',
    bloodGroup: textOrNull(student.bloodGroup),
    house: textOrNull(student.house),
    legacyCode: textOrNull(student.legacyCode),
    updatedAt: student.updatedAt,
  }
}

type StudentResult = AdminLoadResult<{ student: StudentDetailItem }, { student: null }>
type GuardiansResult = AdminLoadResult<{ guardians: GuardianLinkDto[] }>

export async function loadStudentsList(
  instituteId: Uuid | null,
  filters: StudentFilters = {},
): Promise<AdminListResult<StudentListItem>> {
  return loadMappedList(
    instituteId,
    (id) => withRateLimitRetry(() => findStudents({ instituteId: id, ...filters })),
    (students) => students,
    'Failed to load students',
  )
}

export async function loadStudentDetail(
  studentId: Uuid | null,
  activeInstituteId: Uuid | null = null,
): Promise<StudentResult> {
  return loadRecord('Student', studentId, { student: null }, async (id) => ({
    student: studentDtoToDetailItem(ownRecord(await getStudent(id), activeInstituteId)),
  }))
}

export async function loadStudentGuardians(studentId: Uuid | null): Promise<GuardiansResult> {
  return loadRecord(
    'Student',
    studentId,
    { guardians: [] },
    async (id) => ({ guardians: await getStudentGuardians(id) }),
    { blankId: 'Student id must be a valid UUID.', failure: 'Failed to load guardians' },
  )
}

/** Turns missing and empty filters into null, so that equal filters share a cache key. */
const studentsQueryFilters = ({ status, q, classLabel, sectionLabel }: StudentFilters) => ({
  status: status || null,
  q: q || null,
  classLabel: classLabel || null,
  sectionLabel: sectionLabel || null,
})

export const studentsQuery = (
  instituteId: Uuid | null,
  filters: StudentFilters = {},
  enabled = true,
  extra?: Partial<AdminQuery<AdminListResult<StudentListItem>>>,
): AdminQuery<AdminListResult<StudentListItem>> => ({
  queryKey: adminQueryKeys.students(instituteId, studentsQueryFilters(filters)),
  queryFn: () => loadStudentsList(instituteId, filters),
  enabled: instituteEnabled(instituteId, enabled),
  ...extra,
})

/** Student profiles of one section. Read again soon, because a colleague may have just changed them. */
export const sectionProfilesQuery = (instituteId: Uuid | null, level?: Coded, section?: Coded) =>
  studentsQuery(
    instituteId,
    { classLabel: nameOrCode(level), sectionLabel: nameOrCode(section) },
    Boolean(level && section),
    { staleTime: BUSY_FRESH_MS },
  )

export const studentsDirectoryPages = (
  instituteId: Uuid | null,
  filters: StudentFilters = {},
  enabled = true,
): AdminPages<StudentListItem> => ({
  queryKey: adminQueryKeys.students(instituteId, studentsQueryFilters(filters), 'infinite'),
  readPage: (first, client) =>
    findCursorPage(
      first,
      (cursor) => listStudentsPage({ instituteId: instituteId ?? '', ...filters, cursor }, client),
      studentDtosToListItems,
      passSearch(filters.q),
    ),
  enabled: instituteEnabled(instituteId, enabled),
})

export const studentQuery = recordQuery(adminQueryKeys.student, loadStudentDetail)

/**
 * Reads a few students one by one. For names that a section's roster lacks, because the students have moved to another
 * section: reading all students takes many times as long.
 */
export async function readStudents(instituteId: Uuid, ids: readonly Uuid[]): Promise<StudentListItem[]> {
  const read = async (id: Uuid) => {
    const { student } = await readKnown(studentQuery(instituteId, id))
    return student ? [student] : []
  }
  return (await Promise.all([...new Set(ids)].map((id) => rowsOrEmpty(read(id))))).flat()
}

export const studentGuardiansQuery = recordQuery(adminQueryKeys.studentGuardians, loadStudentGuardians)

export const useStudentsListQuery = adminQueryHook(studentsQuery)
export const useSectionProfilesQuery = adminQueryHook(sectionProfilesQuery)
export const useStudentsDirectoryInfiniteQuery = adminPagesHook(studentsDirectoryPages)
export const useStudentDetailQuery = adminQueryHook(studentQuery)
export const useStudentGuardiansQuery = adminQueryHook(studentGuardiansQuery)

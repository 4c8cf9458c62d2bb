import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import {
  fetchAllCursorPages,
  fetchCursorPage,
  findCursorPage,
  pagePath,
  withRateLimitRetry,
} from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { dateFormat } from '../../core/format/dateFormat.ts'
import { type DateKey, parseDateToIso } from '../../core/format/dates.ts'
import { requestedName, searchFor } from '../../core/format/searchText.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminCacheKey, cachedAdminFetch } from '../../core/query/memoryCache.ts'
import { type AdminPages, adminPagesHook } from '../../core/query/useAdminPages.ts'
import { adminQueryHook, instituteEnabled, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type ById, byId, groupBy } from '../byId.ts'
import { type AdminLoadResult, requireList, rowsOrEmpty } from '../loading.ts'
import { loadRecord, ownRecord } from '../recordLoading.ts'
import {
  type PortalAccess,
  portalAccessLevelLabel,
  type TeacherListStatus,
  type TeacherRole,
  teacherStatusFromApi,
  teachingScopeToTeacherRole,
} from './teacherWords.ts'

export type TeachingScope = 'subject_teacher' | 'activity_coordinator' | 'dual_role'
export type PortalAccessLevel = 'faculty_grading' | 'faculty_only' | 'read_only'
export type TeacherStatus = 'active' | 'on_leave' | 'pending'

export interface TeacherDto {
  id: Uuid
  instituteId: Uuid
  displayName: string
  department: string | null
  teachingScope: TeachingScope
  portalAccessLevel: PortalAccessLevel
  status: TeacherStatus
  email: string | null
  /** Ten digits. */
  phone: string | null
  employeeId: string | null
  legacyCode: string | null
  qualification: string | null
  joinedOn: DateKey | null
  dateOfBirth: DateKey | null
  /** Subject names. */
  subjects: string[]
  /** "CLASS-10-A": class code, hyphen, section code. */
  assignedSectionLabels: string[]
  photoAssetPath: string | null
  userProfileId: Uuid | null
  updatedAt: IsoTime
  /** Only set in the response to creating a teacher. */
  assignmentIds?: Uuid[]
}

export interface TeacherListItem {
  id: Uuid
  instituteId: Uuid
  name: string
  role: TeacherRole
  dept: string
  email: string
  phone: string
  /** Always empty: the initial value of the field in the edit form. */
  password: string
  employeeId: string
  /** "Jun 2024" */
  joined: string
  dateOfBirth?: DateKey
  /** Number of assigned sections. */
  classes: number
  assignedSections: string[]
  status: TeacherListStatus
  subjects: string[]
  portalAccess: PortalAccess
  qualification: string
  photoAssetPath: string | null
  /** The code that the school knows the teacher by, else the phone number, else the beginning of the id. */
  identityLabel: string
}

export interface TeacherFilters {
  status?: string
  teachingScope?: string
  q?: string
}

interface TeachersRequest extends TeacherFilters {
  instituteId: Uuid
}

function teachersPath({ instituteId, status, teachingScope, q }: TeachersRequest, cursor?: string | null) {
  const filters = { status, teaching_scope: teachingScope, q: requestedName(q) }
  return pagePath('/api/v1/teachers', requireUuid(instituteId, 'institute_id'), filters, cursor)
}

async function listTeachersPage(request: TeachersRequest & { cursor?: string | null }, client = getAdminApiClient()) {
  return fetchCursorPage<TeacherDto>(client, teachersPath(request, request.cursor))
}

export async function listAllTeachers(request: TeachersRequest, client = getAdminApiClient()) {
  return fetchAllCursorPages<TeacherDto>(client, (cursor) => teachersPath(request, cursor))
}

export async function getTeacher(teacherId: Uuid, client = getAdminApiClient()) {
  return client.get<TeacherDto>(`/api/v1/teachers/${requireUuid(teacherId, 'teacher_id')}`)
}

/** All teachers of the institute, shared by the screens that open together. */
export async function loadTeachersDirectory(instituteId: Uuid) {
  return cachedAdminFetch(adminCacheKey('teachers', instituteId), () =>
    withRateLimitRetry(() => listAllTeachers({ instituteId })),
  )
}

const joinedMonth = dateFormat({ month: 'short', year: 'numeric' })

/** "2024-06-15" → "Jun 2024" */
function formatJoinedMonth(joinedOn: string | null | undefined): string {
  const day = joinedOn?.trim()
  if (!day) return '—'
  const date = new Date(`${day}T00:00`)
  return Number.isNaN(date.getTime()) ? day : joinedMonth.format(date)
}

/** Returns the texts that are not empty. Returns an empty list if the service sends something other than a list. */
const filledTexts = (texts: unknown): string[] =>
  Array.isArray(texts) ? texts.filter((text): text is string => typeof text === 'string' && text.trim() !== '') : []

export function teacherDtoToListItem(teacher: TeacherDto): TeacherListItem {
  const dateOfBirth = teacher.dateOfBirth?.trim()
  const assignedSections = filledTexts(teacher.assignedSectionLabels)
  const code = teacher.employeeId?.trim() || teacher.legacyCode?.trim()
  const phone = teacher.phone?.trim() ?? ''
  return {
    id: teacher.id,
    instituteId: teacher.instituteId,
    name: teacher.displayName?.trim() || 'Teacher',
    role: teachingScopeToTeacherRole(teacher.teachingScope),
    dept: teacher.department?.trim() || '—',
    email: teacher.email?.trim() ?? '',
    phone,
    password: '',
    employeeId: code || '—',
    joined: formatJoinedMonth(teacher.joinedOn),
    dateOfBirth: dateOfBirth ? (parseDateToIso(dateOfBirth) ?? dateOfBirth) : undefined,
    classes: assignedSections.length,
    assignedSections,
    status: teacherStatusFromApi(teacher.status),
    subjects: filledTexts(teacher.subjects),
    portalAccess: portalAccessLevelLabel(teacher.portalAccessLevel),
    qualification: teacher.qualification?.trim() ?? '',
    photoAssetPath: teacher.photoAssetPath ?? null,
    identityLabel: code || phone || teacher.id.slice(0, 8),
  }
}

export function teacherDtosToListItems(teachers: TeacherDto[]): TeacherListItem[] {
  return requireList(teachers, 'Teachers').map(teacherDtoToListItem)
}

/** All teachers by id. Empty if they cannot be read, because a screen then only lacks their names. */
export async function loadTeacherLookup(instituteId: Uuid): Promise<ById<TeacherListItem>> {
  return byId(teacherDtosToListItems(await rowsOrEmpty(loadTeachersDirectory(instituteId))))
}

/** Every teacher of the institute, for select fields. */
export const teacherDirectoryQuery = instituteQuery(
  (institute) => adminQueryKeys.teachers(institute, {}, 'directory'),
  async (id) => teacherDtosToListItems(await loadTeachersDirectory(id ?? '')),
)

/** The options of a select, by name. Teachers who share a name also show their `identityLabel`. */
export function teacherChoices(teachers: readonly TeacherListItem[]): { value: Uuid; label: string }[] {
  const namesakes = groupBy(teachers, ({ name }) => name)
  return teachers
    .map(({ id, name, identityLabel }) => ({
      value: id,
      label: namesakes.get(name)!.length > 1 ? `${name} · ${identityLabel}` : name,
    }))
    .toSorted((a, b) => a.label.localeCompare(b.label))
}

type TeacherResult = AdminLoadResult<{ teacher: TeacherListItem }, { teacher: null }>

export async function loadTeacherDetail(
  teacherId: Uuid | null,
  activeInstituteId: Uuid | null = null,
): Promise<TeacherResult> {
  return loadRecord(
    'Teacher',
    teacherId,
    { teacher: null },
    async (id) => ({ teacher: teacherDtoToListItem(ownRecord(await getTeacher(id), activeInstituteId)) }),
    { blankId: 'Teacher id must be a valid UUID.' },
  )
}

/** Turns missing and empty filters into null, so that equal filters share a cache key. */
const teachersQueryFilters = ({ status, teachingScope, q }: TeacherFilters) => ({
  status: status || null,
  teachingScope: teachingScope || null,
  q: q || null,
})

/**
 * Returns a filter for the teachers that match a search. The service's matches are filtered again, because the service
 * understands neither "Rao Anil" nor the classes that somebody teaches.
 */
function passSearch(q: string | undefined) {
  const isFound = searchFor(q)
  return ({ name, dept, subjects, employeeId, phone, email, assignedSections }: TeacherListItem) =>
    isFound([name, dept, employeeId, phone, email, ...subjects, ...assignedSections])
}

export const teachersDirectoryPages = (
  instituteId: Uuid | null,
  filters: TeacherFilters = {},
  enabled = true,
): AdminPages<TeacherListItem> => ({
  queryKey: adminQueryKeys.teachers(instituteId, teachersQueryFilters(filters), 'infinite'),
  readPage: (first, client) =>
    findCursorPage(
      first,
      (cursor) => listTeachersPage({ instituteId: instituteId ?? '', ...filters, cursor }, client),
      teacherDtosToListItems,
      passSearch(filters.q),
    ),
  enabled: instituteEnabled(instituteId, enabled),
})

export const useTeachersDirectoryInfiniteQuery = adminPagesHook(teachersDirectoryPages)
export const useTeacherDirectoryQuery = adminQueryHook(teacherDirectoryQuery)

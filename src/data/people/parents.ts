import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { fetchAllCursorPages, fetchCursorPage, findCursorPage, pagePath } from '../../core/api/lists.ts'
import type { AccessStatus, ActiveStatus, IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { isSamePhone } from '../../core/format/phone.ts'
import { requestedWord, searchFor } from '../../core/format/searchText.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminPages, adminPagesHook } from '../../core/query/useAdminPages.ts'
import { adminQueryHook, instituteEnabled, recordQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminLoadResult, requireList } from '../loading.ts'
import { loadRecord, ownRecord } from '../recordLoading.ts'
import {
  type GuardianRelationship,
  getStudent,
  nameWithClass,
  type StudentDto,
  studentDtoToListItem,
} from './students.ts'

export type InviteStatus = 'pending' | 'active'

export interface ParentDto {
  id: Uuid
  instituteId: Uuid
  name: string
  /** Ten digits; the parent signs in to the portal with it. */
  phone: string
  email: string | null
  address: string | null
  inviteStatus: InviteStatus
  accessStatus: AccessStatus
  legacyCode: string | null
  /** Set when the parent has a portal login. */
  userProfileId: Uuid | null
  links: ParentLinkDto[]
  updatedAt: IsoTime
}

/** A parent's link to a student. */
export interface ParentLinkDto {
  id: Uuid
  studentId: Uuid
  relationship: GuardianRelationship
  isPrimary: boolean
  isEmergencyContact: boolean
  /** Only active links count as children. */
  status: ActiveStatus
}

export interface ParentListItem {
  id: Uuid
  name: string
  email: string
  phone: string
  address: string
  relationship: 'Mother' | 'Father' | 'Guardian'
  inviteStatus: InviteStatus
  accessStatus: AccessStatus
  linkedStudentIds: Uuid[]
  linkedChildrenCount: number
  linkedChildrenLabel: string
  linkedChildrenDisplay: string
  hasPortalLogin: boolean
  /** Always empty: the initial value of the field in the edit form. */
  password: string
  identityLabel: string
}

interface ParentDetailItem extends ParentListItem {
  instituteId: Uuid
  legacyCode: string | null
  updatedAt: IsoTime
  links: ParentLinkDto[]
}

export interface LabelledParent extends ParentDetailItem {
  /** "Mira Sen (Class 10-A)" for the student of each link, by the student's id. */
  linkStudentLabels: Record<Uuid, string>
  /** The students for whom the parent's phone number is the emergency contact. */
  emergencyContactOf: Uuid[]
}

export interface ParentFilters {
  inviteStatus?: string
  accessStatus?: string
  q?: string
}

interface ParentsRequest extends ParentFilters {
  instituteId: Uuid
}

function parentsPath({ instituteId, inviteStatus, accessStatus, q }: ParentsRequest, cursor?: string | null) {
  const filters = { invite_status: inviteStatus, access_status: accessStatus, q: requestedWord(q) }
  return pagePath('/api/v1/parents', requireUuid(instituteId, 'institute_id'), filters, cursor)
}

async function listParentsPage(request: ParentsRequest & { cursor?: string | null }, client = getAdminApiClient()) {
  return fetchCursorPage<ParentDto>(client, parentsPath(request, request.cursor))
}

export async function listAllParents(request: ParentsRequest, client = getAdminApiClient()) {
  return fetchAllCursorPages<ParentDto>(client, (cursor) => parentsPath(request, cursor))
}

export async function getParent(parentId: Uuid, client = getAdminApiClient()) {
  return client.get<ParentDto>(`/api/v1/parents/${requireUuid(parentId, 'parent_id')}`)
}

export function guardianRelationshipLabel(relationship: string): ParentListItem['relationship'] {
  if (relationship === 'mother') return 'Mother'
  if (relationship === 'father') return 'Father'
  return 'Guardian'
}

function childrenLabel(count: number) {
  if (count === 0) return 'No linked children'
  return counted(count, 'linked child', 'linked children')
}

export function parentDtoToListItem(parent: ParentDto): ParentListItem {
  const links = (parent.links ?? []).filter((link) => link.status === 'active')
  const closest = links.find((link) => link.isPrimary) ?? links[0]
  const linkedChildren = childrenLabel(links.length)
  return {
    id: parent.id,
    name: parent.name?.trim() || 'Guardian',
    email: parent.email?.trim() ?? '',
    phone: parent.phone?.trim() ?? '',
    address: parent.address?.trim() ?? '',
    relationship: guardianRelationshipLabel(closest?.relationship ?? 'guardian'),
    inviteStatus: parent.inviteStatus ?? 'pending',
    accessStatus: parent.accessStatus ?? 'active',
    linkedStudentIds: links.map((link) => link.studentId),
    linkedChildrenCount: links.length,
    linkedChildrenLabel: linkedChildren,
    linkedChildrenDisplay: linkedChildren,
    hasPortalLogin: Boolean(parent.userProfileId),
    password: '',
    identityLabel: parent.legacyCode?.trim() ?? '',
  }
}

function parentDtoToDetailItem(parent: ParentDto): ParentDetailItem {
  return {
    ...parentDtoToListItem(parent),
    instituteId: parent.instituteId,
    legacyCode: parent.legacyCode?.trim() || null,
    updatedAt: parent.updatedAt,
    links: parent.links ?? [],
  }
}

function parentDtosToListItems(parents: ParentDto[]): ParentListItem[] {
  return requireList(parents, 'Parents').map(parentDtoToListItem)
}

/** Adds the names of a parent's children. A student who can no longer be found has no name, but keeps the link. */
function withLinkStudentLabels(parent: ParentDetailItem, students: StudentDto[]): LabelledParent {
  const rows = new Map(students.map((student) => [student.id, studentDtoToListItem(student)]))
  const labelOf = (studentId: Uuid) => {
    const row = rows.get(studentId)
    return row && nameWithClass(row)
  }
  const children = parent.linkedStudentIds.map(labelOf).filter(Boolean)
  const isReachedHere = ({ emergencyContact }: StudentDto) => isSamePhone(emergencyContact, parent.phone)
  return {
    ...parent,
    linkedChildrenDisplay: children.join(' · ') || 'No linked children',
    linkStudentLabels: Object.fromEntries(
      parent.links.map(({ studentId }) => [studentId, labelOf(studentId) ?? 'Linked student']),
    ),
    emergencyContactOf: students.filter(isReachedHere).map(({ id }) => id),
  }
}

/** Reads only the students who are linked to the parent, because reading all students would take a dozen requests. */
async function readLinkedStudents({ links }: ParentDetailItem) {
  const reads = await Promise.allSettled(links.map(({ studentId }) => getStudent(studentId)))
  return reads.flatMap((read) => (read.status === 'fulfilled' ? [read.value] : []))
}

type ParentResult = AdminLoadResult<{ parent: LabelledParent }, { parent: null }>

export async function loadParentDetail(
  parentId: Uuid | null,
  activeInstituteId: Uuid | null = null,
): Promise<ParentResult> {
  return loadRecord('Parent', parentId, { parent: null }, async (id) => {
    const parent = parentDtoToDetailItem(ownRecord(await getParent(id), activeInstituteId))
    return { parent: withLinkStudentLabels(parent, await readLinkedStudents(parent)) }
  })
}

/** Returns a filter for the parents that match a search. */
export function passSearch(q: string | undefined) {
  const isFound = searchFor(q)
  return ({ name, email, phone, identityLabel }: ParentListItem) => isFound([name, email, phone, identityLabel])
}

export const parentQuery = recordQuery(adminQueryKeys.parent, loadParentDetail)

export const parentsDirectoryPages = (
  instituteId: Uuid | null,
  filters: ParentFilters = {},
  enabled = true,
): AdminPages<ParentListItem> => ({
  queryKey: adminQueryKeys.parents(
    instituteId,
    'infinite',
    filters.q || null,
    filters.inviteStatus || null,
    filters.accessStatus || null,
  ),
  readPage: (first, client) =>
    findCursorPage(
      first,
      (cursor) => listParentsPage({ instituteId: instituteId ?? '', ...filters, cursor }, client),
      parentDtosToListItems,
      passSearch(filters.q),
    ),
  enabled: instituteEnabled(instituteId, enabled),
})

export const useParentDetailQuery = adminQueryHook(parentQuery)
export const useParentsDirectoryInfiniteQuery = adminPagesHook(parentsDirectoryPages)

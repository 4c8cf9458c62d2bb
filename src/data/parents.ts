import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { fetchAllCursorPages, fetchCursorPage, pagePath } from '../core/api/lists.ts'
import type { AccessStatus, ActiveStatus, IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { GuardianRelationship } from './students.ts'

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

/** A student, seen from the parent. */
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
  /** Always empty: the field of the edit form starts so. */
  password: string
  identityLabel: string
}

export interface ParentDetailItem extends ParentListItem {
  instituteId: Uuid
  legacyCode: string | null
  updatedAt: IsoTime
  links: ParentLinkDto[]
}

export interface ParentFilter {
  instituteId: Uuid
  inviteStatus?: string
  accessStatus?: string
  q?: string
}

function parentsPath({ instituteId, inviteStatus, accessStatus, q }: ParentFilter, cursor?: string | null) {
  const filters = { invite_status: inviteStatus, access_status: accessStatus, q: q?.trim() }
  return pagePath('/api/v1/parents', requireUuid(instituteId, 'institute_id'), filters, cursor)
}

export async function listParentsPage(filter: ParentFilter & { cursor?: string }, client = getAdminApiClient()) {
  return fetchCursorPage<ParentDto>(client, parentsPath(filter, filter.cursor))
}

export async function listAllParents(filter: ParentFilter, client = getAdminApiClient()) {
  return fetchAllCursorPages<ParentDto>(client, (cursor) => parentsPath(filter, cursor))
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
  return count === 1 ? '1 linked child' : `${count} linked children`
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

export function parentDtoToDetailItem(parent: ParentDto): ParentDetailItem {
  return {
    ...parentDtoToListItem(parent),
    instituteId: parent.instituteId,
    legacyCode: parent.legacyCode?.trim() || null,
    updatedAt: parent.updatedAt,
    links: parent.links ?? [],
  }
}

export function parentDtosToListItems(parents: ParentDto[]): ParentListItem[] {
  if (!Array.isArray(parents)) throw new TypeError('Parents API response must be an array')
  return parents.map(parentDtoToListItem)
}

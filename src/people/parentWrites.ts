import { getAdminApiClient } from '../core/api/admin.ts'
import { changedFields, given, toWire } from '../core/api/changes.ts'
import { requireUuid } from '../core/api/ids.ts'
import { pagePath } from '../core/api/lists.ts'
import type { AccessStatus, Uuid } from '../core/api/wireTypes.ts'
import { singleSpaced } from '../core/format/searchText.ts'
import { textOrNull } from '../core/format/textOrNull.ts'
import type { InviteStatus, ParentDto, ParentLinkDto } from '../data/people/parents.ts'
import type { GuardianRelationship } from '../data/people/students.ts'

export type ParentLink = ParentLinkDto

interface InitialParentLink {
  studentId: Uuid
  relationship: GuardianRelationship
  isPrimary?: boolean
  isEmergencyContact?: boolean
}

export interface ParentCreateInput {
  instituteId: Uuid
  name: string
  /** Ten digits. */
  phone: string
  email?: string | null
  address?: string | null
  inviteStatus?: InviteStatus
  accessStatus?: AccessStatus
  legacyCode?: string | null
  userProfileId?: Uuid | null
  /** Grants portal access immediately instead of at the first sign-in. */
  provisionAccess?: boolean
  initialLinks?: InitialParentLink[]
}

/** An absent field stays as it is; a blank one is emptied. */
export type ParentUpdateInput = Partial<
  Pick<ParentCreateInput, 'name' | 'phone' | 'email' | 'address' | 'inviteStatus' | 'accessStatus' | 'legacyCode'>
>

type ParentLinkInput = Omit<ParentLink, 'id'>
export type ParentLinkUpdateInput = Partial<Omit<ParentLinkInput, 'studentId'>>

const parentPath = (parentId: Uuid) => `/api/v1/parents/${requireUuid(parentId, 'parent_id')}`
const linkPath = (parentId: Uuid, linkId: Uuid) => `${parentPath(parentId)}/links/${requireUuid(linkId, 'link_id')}`

export async function createParent(parent: ParentCreateInput, client = getAdminApiClient()) {
  const { initialLinks = [], provisionAccess } = parent
  const body = toWire({
    ...parent,
    instituteId: requireUuid(parent.instituteId, 'institute_id'),
    name: singleSpaced(parent.name),
    phone: parent.phone.trim(),
    email: textOrNull(parent.email),
    address: textOrNull(parent.address),
    legacyCode: parent.legacyCode ?? null,
    userProfileId: parent.userProfileId ?? null,
    provisionAccess: provisionAccess || undefined,
    initialLinks:
      initialLinks.length > 0
        ? initialLinks.map((link) => toWire({ ...link, studentId: link.studentId.trim() }))
        : undefined,
  })
  const { name, phone } = body
  const list = pagePath('/api/v1/parents', body.institute_id, { q: phone })
  // To recognise a parent that was already created, compare only name and phone: the list of parents does not show the
  // linked children and portal access that are sent here.
  const recognise = { in: list, like: { name, phone }, isUnique: true, checkExistingFirst: true }
  return client.post<ParentDto>('/api/v1/parents', body, { recognise })
}

export async function updateParent(parentId: Uuid, changes: ParentUpdateInput, client = getAdminApiClient()) {
  const path = parentPath(parentId)
  const fields = {
    ...changes,
    name: given(changes.name, singleSpaced),
    phone: changes.phone?.trim(),
    email: given(changes.email, textOrNull),
    address: given(changes.address, textOrNull),
  }
  const body = changedFields(toWire(fields))
  return client.patch<ParentDto>(path, body)
}

/** Deletes the parent permanently. The linked students stay. */
export async function deleteParent(parentId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(parentPath(parentId))
}

export async function createParentLink(parentId: Uuid, link: ParentLinkInput, client = getAdminApiClient()) {
  const body = toWire({ ...link, studentId: requireUuid(link.studentId, 'student_id') })
  const recognise = {
    in: parentPath(parentId),
    like: { studentId: link.studentId, status: link.status },
    isUnique: true,
  }
  return client.post<ParentLink>(`${parentPath(parentId)}/links`, body, { recognise })
}

export async function updateParentLink(
  parentId: Uuid,
  linkId: Uuid,
  changes: ParentLinkUpdateInput,
  client = getAdminApiClient(),
) {
  return client.patch<ParentLink>(linkPath(parentId, linkId), changedFields(toWire(changes)))
}

export async function deleteParentLink(parentId: Uuid, linkId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(linkPath(parentId, linkId))
}

import { getAdminApiClient } from '../core/api/admin.ts'
import { changedFields, given } from '../core/api/changes.ts'
import { requireUuid } from '../core/api/ids.ts'
import type { AccessStatus, Uuid } from '../core/api/wireTypes.ts'
import { textOrNull } from '../core/format/textOrNull.ts'
import type { InviteStatus, ParentDto, ParentLinkDto } from '../data/parents.ts'
import type { GuardianRelationship } from '../data/students.ts'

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
  /** Opens the portal at once, and not only at the first sign-in. */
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

export async function createParent(input: ParentCreateInput, client = getAdminApiClient()) {
  const { provisionAccess, initialLinks = [] } = input
  return client.post<ParentDto>('/api/v1/parents', {
    institute_id: requireUuid(input.instituteId, 'institute_id'),
    name: input.name.trim(),
    phone: input.phone.trim(),
    email: textOrNull(input.email),
    address: textOrNull(input.address),
    invite_status: input.inviteStatus,
    access_status: input.accessStatus,
    legacy_code: input.legacyCode ?? null,
    user_profile_id: input.userProfileId ?? null,
    ...(provisionAccess && { provision_access: true }),
    ...(initialLinks.length > 0 && { initial_links: initialLinks.map(initialLinkBody) }),
  })
}

const initialLinkBody = (link: InitialParentLink) => ({
  student_id: link.studentId.trim(),
  relationship: link.relationship,
  is_primary: link.isPrimary,
  is_emergency_contact: link.isEmergencyContact,
})

export async function updateParent(parentId: Uuid, changes: ParentUpdateInput, client = getAdminApiClient()) {
  const path = parentPath(parentId)
  const body = changedFields({
    name: changes.name?.trim(),
    phone: changes.phone?.trim(),
    email: given(changes.email, textOrNull),
    address: given(changes.address, textOrNull),
    invite_status: changes.inviteStatus,
    access_status: changes.accessStatus,
    legacy_code: changes.legacyCode,
  })
  return client.patch<ParentDto>(path, body)
}

/** For good; the students stay. */
export async function deleteParent(parentId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(parentPath(parentId))
}

export async function createParentLink(parentId: Uuid, link: ParentLinkInput, client = getAdminApiClient()) {
  return client.post<ParentLink>(`${parentPath(parentId)}/links`, {
    student_id: requireUuid(link.studentId, 'student_id'),
    relationship: link.relationship,
    is_primary: link.isPrimary,
    is_emergency_contact: link.isEmergencyContact,
    status: link.status,
  })
}

export async function updateParentLink(
  parentId: Uuid,
  linkId: Uuid,
  changes: ParentLinkUpdateInput,
  client = getAdminApiClient(),
) {
  const path = linkPath(parentId, linkId)
  const body = changedFields({
    relationship: changes.relationship,
    is_primary: changes.isPrimary,
    is_emergency_contact: changes.isEmergencyContact,
    status: changes.status,
  })
  return client.patch<ParentLink>(path, body)
}

export async function deleteParentLink(parentId: Uuid, linkId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(linkPath(parentId, linkId))
}

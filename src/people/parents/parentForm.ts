import type { Uuid } from '../../core/api/wireTypes.ts'
import { AUTH_VALIDATION_RULES } from '../../core/auth/rules.ts'
import type { GuardianRelationship } from '../../data/students.ts'
import type { ParentCreateInput } from '../parentWrites.ts'

interface ParentContact {
  name: string
  email: string
  /** Digits alone, ten at most. */
  phone: string
}

export interface ParentForm extends ParentContact {
  relationship: GuardianRelationship
  address: string
  /** In the order in which they were added. */
  studentIds: Uuid[]
  /** Why it could not be sent as it stands. */
  refusal: string | null
}

export const BLANK_PARENT_FORM: ParentForm = {
  name: '',
  relationship: 'guardian',
  email: '',
  phone: '',
  address: '',
  studentIds: [],
  refusal: null,
}

/** What keeps a parent from being saved, or null. */
export function parentContactRefusal({ name, email, phone }: ParentContact, nameRequired: string): string | null {
  if (!name.trim()) return nameRequired
  if (email.trim() && !AUTH_VALIDATION_RULES.email.pattern.test(email.trim())) return 'Enter a valid email address.'
  if (!/^\d{10}$/.test(phone)) return 'Phone must contain exactly 10 digits.'
  return null
}

/** The first child that was added has this parent as its primary guardian. */
export function newParent(instituteId: Uuid, form: ParentForm): ParentCreateInput {
  const { name, phone, email, address, relationship, studentIds } = form
  return {
    instituteId,
    name,
    phone,
    email: email.toLowerCase(),
    address,
    initialLinks: studentIds.map((studentId, index) => ({ studentId, relationship, isPrimary: index === 0 })),
  }
}

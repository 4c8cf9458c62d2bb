import type { AccessStatus, Uuid } from '../../core/api/wireTypes.ts'
import { lastTenDigits, phoneNumberIn } from '../../core/format/phone.ts'
import type { LabelledParent } from '../../data/people/parents.ts'
import type { GuardianRelationship } from '../../data/people/students.ts'
import { emailError } from '../emailError.ts'
import type { ParentCreateInput, ParentUpdateInput } from '../parentWrites.ts'

interface ParentContact {
  name: string
  email: string
  /** Digits only, ten at most. */
  phone: string
  address: string
}

export interface ParentForm extends ParentContact {
  relationship: GuardianRelationship
  /** The parent's children, in the order in which the user added them. */
  studentIds: Uuid[]
  /** The student who is selected but not yet added to `studentIds`; "" for none. */
  pickedId: string
}

export const BLANK_PARENT_FORM: ParentForm = {
  name: '',
  relationship: 'guardian',
  email: '',
  phone: '',
  address: '',
  studentIds: [],
  pickedId: '',
}

export interface ParentEditForm extends ParentContact {
  accessStatus: AccessStatus
}

export const parentEditFormOf = ({ name, phone, email, address, accessStatus }: LabelledParent): ParentEditForm => ({
  name,
  // Drops a stored country code, which would fail the ten-digit check and block other changes.
  phone: lastTenDigits(phone),
  email,
  address,
  accessStatus,
})

export const parentChanges = (changes: Partial<ParentEditForm>): ParentUpdateInput => ({
  ...changes,
  email: changes.email?.toLowerCase(),
})

export const parentErrors = ({ name, email, phone }: ParentContact) => ({
  name: !name.trim() && 'Full name is required.',
  email: emailError(email),
  phone: !phoneNumberIn(phone) && 'Phone must contain exactly 10 digits.',
})

/** The data for creating a parent, who becomes the primary guardian of the first child only. */
export function newParent(instituteId: Uuid, form: ParentForm): ParentCreateInput {
  const { name, phone, email, address, relationship, pickedId } = form
  const studentIds = pickedId ? [...form.studentIds, pickedId] : form.studentIds
  return {
    instituteId,
    name,
    phone,
    email: email.toLowerCase(),
    address,
    initialLinks: studentIds.map((studentId, index) => ({ studentId, relationship, isPrimary: index === 0 })),
  }
}

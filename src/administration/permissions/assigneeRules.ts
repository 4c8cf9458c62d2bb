import { newPasswordRefusal } from '../../core/auth/rules.ts'
import { visibleEmail } from '../../core/format/email.ts'
import { lastTenDigits, phoneNumberIn } from '../../core/format/phone.ts'
import type { AccessAssigneeRecord } from '../../data/administration/accessRoles.ts'
import type { PermissionsAccess } from '../../data/administration/permissionsAccess.ts'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'

export interface AssigneeForm {
  linkedTeacherId: string
  linkedStaffId: string
  displayName: string
  accessRoleId: string
  email: string
  phone: string
  password: string
  username: string
  pin: string
  /** Sections of an attendance coordinator, such as "10::A". */
  assignedSectionKeys: string[]
}

/** Removes characters that a username cannot contain. Capitals are converted only when the form is sent. */
export const usernameCharacters = (typed: string) => typed.replace(/[^\w.-]/g, '').slice(0, 64)

/** Contact details copied from a person's record. The service rejects phone numbers with a country code. */
export const contactOf = ({ email, phone }: Pick<AccessAssigneeRecord, 'email' | 'phone'>) => ({
  email: visibleEmail(email) ?? '',
  phone: lastTenDigits(phone ?? ''),
})

/** Whether there are no staff records to select from, as in a new school. A new login then only needs a name. */
export const lacksStaff = ({ staffAccounts, staffCatalogFailed }: PermissionsAccess) =>
  staffAccounts.length === 0 && !staffCatalogFailed

const NO_CONTACT = 'Enter a real email and/or 10-digit mobile.'

export function changedAssigneeErrors(form: AssigneeForm, isCoordinator: boolean): FieldErrors<AssigneeForm> {
  const { displayName, accessRoleId, email, phone } = form
  const hasContact = Boolean(email.trim() || phone)
  return {
    displayName: !displayName.trim() && 'Enter person name.',
    accessRoleId: !accessRoleId && 'Select a role.',
    email: !hasContact && NO_CONTACT,
    phone: phone !== '' && !phoneNumberIn(phone) && 'Mobile must be a 10-digit number.',
    assignedSectionKeys: sectionsError(form, isCoordinator),
  }
}

/** Errors in the form for a new login. The mobile number is not checked here, but by the service. */
export function newAssigneeErrors(
  form: AssigneeForm,
  isCoordinator: boolean,
  needsPerson = !isCoordinator,
): FieldErrors<AssigneeForm> {
  const { linkedTeacherId, linkedStaffId, password, username, pin } = form
  return {
    ...changedAssigneeErrors(form, isCoordinator),
    phone: null,
    linkedTeacherId: needsPerson && !linkedTeacherId && !linkedStaffId && 'Select teacher/staff.',
    password: newPasswordRefusal(password, 'Minimum 8 characters.'),
    username: username.length < 3 && 'Minimum 3 characters.',
    pin: pin.length < 4 && '4–8 digits.',
  }
}

const sectionsError = ({ assignedSectionKeys }: AssigneeForm, isCoordinator: boolean) =>
  isCoordinator &&
  assignedSectionKeys.length === 0 &&
  'Assign at least one class · section for the Attendance Coordinator.'

/** Error message for a new login with missing fields. Lists all required fields at once. */
export const newAssigneeNeeds = (needsPerson: boolean) =>
  needsPerson
    ? 'Select teacher/staff, email and/or mobile, username, password (min 8), and PIN (4–8 digits).'
    : 'Enter name, email and/or mobile, username, role, password (min 8), and PIN (4–8 digits).'

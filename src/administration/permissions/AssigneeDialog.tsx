import { given } from '../../core/api/changes.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { textOrNull } from '../../core/format/textOrNull.ts'
import {
  type AccessAssigneeRecord,
  createAccessAssignee,
  isAttendanceCoordinatorRole,
  updateAccessAssignee,
} from '../../data/administration/accessRoles.ts'
import type { PermissionsAccess } from '../../data/administration/permissionsAccess.ts'
import { PhoneInput } from '../../people/PhoneInput.tsx'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useCreateMemory } from '../../shell/form/useCreateMemory.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormError } from '../../shell/kit/fields/FormError.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import {
  type AssigneeForm,
  changedAssigneeErrors,
  contactOf,
  lacksStaff,
  newAssigneeErrors,
  newAssigneeNeeds,
} from './assigneeRules.ts'
import { CoordinatorSections } from './CoordinatorSections.tsx'
import type { LoginCredentials } from './LoginDetailsDialog.tsx'
import { NewLoginFields } from './NewLoginFields.tsx'
import { isOwnLogin, ownRoleRefusal } from './ownAccess.ts'
import { PersonFields } from './PersonFields.tsx'

interface AssigneeDialogProps {
  instituteId: Uuid
  access: PermissionsAccess
  /** Undefined when creating a login. */
  assignee: AccessAssigneeRecord | undefined
  /** Preselected role of a new login. */
  roleId?: Uuid
  onCreated: (credentials: LoginCredentials) => void
  onClose: () => void
}

const blankAssignee = (accessRoleId = ''): AssigneeForm => ({
  linkedTeacherId: '',
  linkedStaffId: '',
  displayName: '',
  accessRoleId,
  email: '',
  phone: '',
  password: '',
  username: '',
  pin: '',
  assignedSectionKeys: [],
})

const formOf = (assignee: AccessAssigneeRecord): AssigneeForm => ({
  ...blankAssignee(assignee.accessRoleId),
  ...contactOf(assignee),
  linkedTeacherId: assignee.linkedTeacherId ?? '',
  linkedStaffId: assignee.linkedStaffId ?? '',
  displayName: assignee.displayName,
  assignedSectionKeys: assignee.assignedSectionKeys,
})

const emailToSend = (email: string) => textOrNull(email.toLowerCase())

function changesToSend({ displayName, email, phone, accessRoleId, assignedSectionKeys }: Partial<AssigneeForm>) {
  return {
    accessRoleId,
    displayName: displayName?.trim(),
    email: given(email, emailToSend),
    phone: given(phone, textOrNull),
    assignedSectionKeys,
  }
}

/** Creates a login with a role, or edits an existing one. */
export function AssigneeDialog({ instituteId, access, assignee, roleId, onCreated, onClose }: AssigneeDialogProps) {
  const { roles } = access
  const { user } = useAuth()
  const memory = useCreateMemory()
  const isOwn = assignee !== undefined && isOwnLogin(user, assignee)
  const isCoordinatorRole = (id: Uuid) => roles.some((role) => role.id === id && isAttendanceCoordinatorRole(role))
  const needsPerson = (id: Uuid) => !isCoordinatorRole(id) && !lacksStaff(access)

  async function create(form: AssigneeForm): Promise<LoginCredentials> {
    const { displayName, phone, password, pin } = form
    const login = { displayName: displayName.trim(), email: emailToSend(form.email), phone: textOrNull(phone) }
    const newLogin = {
      ...login,
      instituteId,
      accessRoleId: form.accessRoleId,
      password,
      pin,
      username: form.username.toLowerCase(),
      linkedTeacherId: textOrNull(form.linkedTeacherId),
      linkedStaffId: textOrNull(form.linkedStaffId),
      assignedSectionKeys: form.assignedSectionKeys,
    }
    await createAccessAssignee(newLogin, { memory })
    return { ...login, password, pin }
  }

  const form = useForm({
    memory,
    // No default role, because the first one gives full access.
    blank: blankAssignee(roleId),
    record: assignee && formOf(assignee),
    keptAs: assignee ? undefined : `login ${roleId ?? instituteId}`,
    rules(values) {
      const { accessRoleId } = values
      const isCoordinator = isCoordinatorRole(accessRoleId)
      const errors = assignee
        ? changedAssigneeErrors(values, isCoordinator)
        : newAssigneeErrors(values, isCoordinator, needsPerson(accessRoleId))
      if (!isOwn || accessRoleId === assignee?.accessRoleId) return errors
      return { ...errors, accessRoleId: ownRoleRefusal(roles.find(({ id }) => id === accessRoleId)?.permissions) }
    },
    async send(changes, values) {
      if (!assignee) return create(values)
      const { assignedSectionKeys } = assignee
      const previous = changes.assignedSectionKeys && { assignedSectionKeys }
      await updateAccessAssignee(assignee, { ...changesToSend(changes), previous })
      return null
    },
    changes: ['permissions'],
    done: assignee ? 'Assignment updated' : 'User assigned — copy login details now',
    failed: 'Unable to save assignment',
    onClose,
    onSaved: (credentials) => (credentials ? onCreated(credentials) : onClose()),
  })
  const { values, change, field, errors } = form
  /**
   * The service may have created the login although the response was lost. What cannot be changed in an existing login
   * is then read-only, because the dialog would otherwise show credentials that do not match it.
   */
  const mayExist = memory.attempt !== undefined && !form.busy
  const isCoordinator = isCoordinatorRole(values.accessRoleId)
  // Leave out the errors for sections and role, which are shown at their fields.
  const { assignedSectionKeys: sectionsError, accessRoleId: roleError, ...otherErrors } = errors
  const isIncomplete = !assignee && Object.values(otherErrors).some(Boolean)

  return (
    <FormDialog
      form={form}
      title={assignee ? 'Update assignment' : 'Assign teacher to role'}
      subtitle={
        assignee
          ? 'Update name, email, mobile, role, or class access. Password stays on the login account.'
          : 'Set email, mobile, username, password, and PIN — then assign module access'
      }
      submitLabel={assignee ? 'Save changes' : 'Assign'}
    >
      <PersonFields
        access={access}
        form={form}
        needsPerson={needsPerson(values.accessRoleId)}
        isFixed={Boolean(assignee) || mayExist}
      />
      <FormGrid>
        <Field label="Person name" required error={errors.displayName}>
          <TextInput {...field('displayName')} maxLength={200} autoComplete="off" />
        </Field>
        <Field label="Role" required error={roleError}>
          <Select
            value={values.accessRoleId}
            onChange={({ target }) => {
              const accessRoleId = target.value ?? ''
              const assignedSectionKeys = isCoordinatorRole(accessRoleId) ? (assignee?.assignedSectionKeys ?? []) : []
              change({ accessRoleId, assignedSectionKeys })
            }}
          >
            {!assignee && <option value="">Select role</option>}
            {optionsOf(roles.map(({ id, name }) => ({ value: id, label: name })))}
          </Select>
        </Field>
        <Field
          label="Email"
          hint={assignee ? 'Real email for login · system placeholders are hidden' : 'Optional if mobile is set'}
          error={errors.email}
        >
          <TextInput {...field('email')} type="email" autoComplete="off" placeholder="teacher@school.example" />
        </Field>
        <Field
          label="10-digit mobile"
          hint={assignee ? 'Used for Admin login OTP' : 'Optional if email is set'}
          error={errors.phone}
        >
          <PhoneInput value={values.phone} onChange={(phone) => change({ phone })} placeholder="9000000001" />
        </Field>
        {!assignee && <NewLoginFields form={form} isSent={mayExist} />}
      </FormGrid>
      {isCoordinator && (
        <CoordinatorSections
          instituteId={instituteId}
          chosen={values.assignedSectionKeys}
          onChange={(assignedSectionKeys) => change({ assignedSectionKeys })}
          error={sectionsError as string | undefined}
        />
      )}
      <FormError>{isIncomplete && newAssigneeNeeds(needsPerson(values.accessRoleId))}</FormError>
      <p className="tv-muted tv-text-small">
        {assignee
          ? 'You can update name, email, mobile, role, and class access here. Password is unchanged — use forgot password on login if needed.'
          : 'If both email and mobile exist, the user may enter either one at login. First login: OTP → password → PIN. Returning: password → PIN.'}
      </p>
    </FormDialog>
  )
}

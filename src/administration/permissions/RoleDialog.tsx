/*
 * Shows the form for creating an access role or editing an existing one, depending on whether
 * `role` is given. The form keeps access levels as changes against the role's known levels, and
 * `permissionsOf` merges the two wherever a full set is needed: in the rules, in the module picker
 * and when creating. Saving an edit passes on only the changes, while creating a role sends the
 * complete set of levels.
 */
import { given } from '../../core/api/changes.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { textOrNull } from '../../core/format/textOrNull.ts'
import {
  type AccessRoleChange,
  type AccessRoleRecord,
  createAccessRole,
  noAccessPermissions,
  type PermissionChanges,
  updateAccessRole,
  withChanges,
} from '../../data/administration/accessRoles.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { ModuleAccess } from './ModuleAccess.tsx'
import { ownRoleRefusal } from './ownAccess.ts'
import { openPageCount, withoutUnchanged } from './pageLevels.ts'

interface RoleDialogProps {
  instituteId: Uuid
  /** Undefined when creating a role. */
  role: AccessRoleRecord | undefined
  onClose: () => void
}

interface RoleForm {
  name: string
  scope: string
  description: string
  /** Only the pages whose access level was changed, because a colleague may be changing the levels of other pages. */
  permissions: PermissionChanges
}

const BLANK_ROLE: RoleForm = { name: '', scope: '', description: '', permissions: {} }

/**
 * Accepts a partial form, so a name or scope that is absent stays undefined instead of becoming an
 * empty text. `permissions` passes through `rest` as it is.
 */
const trimmed = ({ name, scope, description, ...rest }: Partial<RoleForm>): AccessRoleChange => ({
  ...rest,
  name: name?.trim(),
  scope: scope?.trim(),
  description: given(description, textOrNull),
})

export function RoleDialog({ instituteId, role, onClose }: RoleDialogProps) {
  const { user } = useAuth()
  // The check for undefined matters: with `role?.id === user?.accessRoleId` alone, a new role
  // would count as the user's own if the user had no role id, because undefined equals undefined.
  const isOwn = role !== undefined && role.id === user?.accessRoleId
  // The baseline for all level changes. Merging and dropping unchanged levels must both use it, or
  // the picker and the sent changes would disagree.
  const known = role?.permissions ?? noAccessPermissions()
  const permissionsOf = ({ permissions }: RoleForm) => withChanges(known, permissions)
  // `permissions` starts empty even for an existing role, since it holds changes and not levels.
  // Its rule counts open pages in the merged set, so a role whose levels were left alone still
  // passes. The lockout message can only appear for the user's own role, and only once at least
  // one page is open.
  const form = useForm({
    blank: BLANK_ROLE,
    record: role && { ...role, description: role.description ?? '', permissions: {} },
    rules: (values) => ({
      name: !values.name.trim() && 'Give the role a name.',
      permissions:
        (openPageCount(permissionsOf(values)) === 0 && 'Select at least one module.') ||
        (isOwn && ownRoleRefusal(permissionsOf(values))),
    }),
    send: (changes, values) =>
      role
        ? updateAccessRole(role, trimmed(changes))
        : createAccessRole({
            instituteId,
            name: values.name.trim(),
            scope: values.scope.trim(),
            description: textOrNull(values.description),
            permissions: permissionsOf(values),
          }),
    changes: ['permissions'],
    done: role ? 'Role updated' : 'Role created',
    failed: 'Unable to save role',
    onClose,
  })
  const { values, change, field, errors } = form

  // New level changes are laid over the earlier ones and then compared with `known`. A page that
  // goes from "read" to "full" and back to "read" therefore leaves no entry in the form.
  return (
    <FormDialog
      form={form}
      size="xl"
      title={role ? 'Edit role' : 'Create role'}
      subtitle="Name the role and select Admin modules it can open"
      submitLabel={role ? 'Save changes' : 'Create role'}
    >
      <FormGrid>
        <Field label="Role name" required error={errors.name}>
          <TextInput
            {...field('name')}
            ref={takeFocus}
            maxLength={100}
            autoComplete="off"
            placeholder="Academics In-charge"
          />
        </Field>
        <Field label="Scope" error={errors.scope}>
          <TextInput {...field('scope')} autoComplete="off" placeholder="Institute, department…" />
        </Field>
      </FormGrid>
      <Field label="Description" error={errors.description}>
        <TextareaInput {...field('description')} rows={2} placeholder="What this role handles" />
      </Field>
      <ModuleAccess
        permissions={permissionsOf(values)}
        onChange={(changes) =>
          change(({ permissions }) => ({ permissions: withoutUnchanged(known, { ...permissions, ...changes }) }))
        }
        error={errors.permissions as string | undefined}
      />
    </FormDialog>
  )
}

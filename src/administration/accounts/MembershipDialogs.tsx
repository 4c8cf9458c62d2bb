/*
 * Edits the status and roles of a membership, or removes the membership after a confirmation. The
 * edit form starts from the membership's present values, and its rules stop users from locking
 * themselves out or giving up the role their own rights rest on. Both dialogs name "accounts" as
 * the data they change and report back through onClose.
 */
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { deleteMembership, type MembershipListItem, updateMembership } from '../../data/administration/memberships.ts'
import { usePlatformRolesQuery } from '../../data/administration/platformRoles.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { ChoiceTiles } from '../../shell/kit/fields/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { STATUS_OPTIONS } from './membershipStatus.ts'
import './accounts.css'

/**
 * Shared by both dialogs, so that the list can render either one through the same variable.
 */
interface MembershipDialogProps {
  instituteId: Uuid
  membership: MembershipListItem
  onClose: () => void
}

export function MembershipDialog({ instituteId, membership, onClose }: MembershipDialogProps) {
  // Without a catalogue the role tiles get an empty list. isPending then decides whether the user
  // reads that the roles are loading or that they are unavailable.
  const { data: catalogue, isPending } = usePlatformRolesQuery(instituteId)
  const { status } = membership
  // The roles when the dialog opened. A colleague's later change must not alter what this form compares with.
  const [roles] = useState(membership.roles)
  const { user } = useAuth()
  const isOwn = membership.userId === user?.id
  // Undefined for a membership without roles. There is then no deciding role to lose, and
  // losesRights returns false.
  const [mainRole] = roles
  /**
   * Whether users would take away their own rights. If a user has no access role, the first role of the membership
   * decides the user's rights.
   */
  const losesRights = (chosen: readonly string[]) =>
    isOwn && !user.accessRoleId && mainRole !== undefined && !chosen.includes(mainRole)
  const { values, errors, field, change, ...form } = useForm({
    record: { status, roles },
    // A rule that yields false reports no error. Example for the user's own membership with the
    // roles admin and teacher, in this order, and no access role: unticking teacher passes,
    // unticking admin is refused. An empty selection is reported first, whoever the member is.
    rules: (typed) => ({
      status: isOwn && typed.status !== 'active' && 'You would lock yourself out.',
      roles:
        (typed.roles.length === 0 && 'Select at least one catalog role') ||
        (losesRights(typed.roles) && 'You would lose your own access. Ask a colleague to make this change.'),
    }),
    // The roles from the opening of the dialog go along only if the roles were changed. For a
    // change of status alone, previous is undefined.
    send: (changes) =>
      updateMembership({ id: membership.id, instituteId }, { ...changes, previous: changes.roles && { roles } }),
    changes: ['accounts'],
    done: 'Membership updated',
    failed: 'Failed to update membership',
    onClose,
  })
  // Example for the order of roles: the dialog opened with admin and teacher, and the tiles report
  // teacher, admin after admin was ticked again. The filter restores admin, teacher, the Set drops
  // the repeats, and newly ticked roles follow at the end.
  return (
    <FormDialog form={form} title="Update membership" subtitle={membership.identityLabel}>
      <Field label="Status" error={errors.status}>
        <Select {...field('status')}>{optionsOf(STATUS_OPTIONS)}</Select>
      </Field>
      {/* Roles missing from the catalogue are not shown, but stay assigned. */}
      <div className="tv-membership-roles">
        <ChoiceTiles
          label="Roles"
          required
          error={errors.roles as string | undefined}
          options={(catalogue?.items ?? []).map(({ code, label }) => ({ value: code, label, hint: code }))}
          chosen={values.roles}
          // Keeps the original order when a role is ticked again, because the first role decides the user's rights.
          onChange={(chosen) =>
            change({ roles: [...new Set([...roles.filter((code) => chosen.includes(code)), ...chosen])] })
          }
          empty={isPending ? 'Loading roles…' : 'Role catalog unavailable — cannot assign roles safely.'}
        />
      </div>
    </FormDialog>
  )
}

/**
 * The membership's ID is all the deletion needs.
 */
export function RemoveMembershipDialog({ membership, onClose }: MembershipDialogProps) {
  return (
    <ConfirmWriteDialog
      danger
      title="Remove membership?"
      subtitle={`Remove ${membership.identityLabel} from this institute?`}
      confirmLabel="Remove"
      send={() => deleteMembership(membership.id)}
      changes={['accounts']}
      done="Membership removed"
      failed="Failed to delete membership"
      onClose={onClose}
    >
      Soft-deletes the membership (status ended). Does not delete the Auth user or profile.
    </ConfirmWriteDialog>
  )
}
